/*
 * Works out what kind of widget a scene object is and how that widget should be bound to a model.
 * Detect is the way in: it probes the components on the object, maps the result to a binder, then
 * checks the name before it sets the default direction of the data. The three enums carry the
 * answers, and the order of WidgetType matters because NeedBindProperty tests a range of it.
 */
namespace Duskwharf;

public enum WidgetType
{
    Unknown,
    Canvas,
    View,
    Button,
    Text,
    Image,
    InputField,
    Dropdown,
    Toggle,
    Slider,
    ScrollView,
}

public enum DataSyncType
{
    None,
    ModelToView,
    ViewToModel,
    TwoWay,
}

public enum BinderType
{
    Bind_None,
    Bind_Text,
    Bind_Slider,
    Bind_Sprite,
    Bind_Border,
    Bind_InputField,
    Bind_List,
}

/// <summary>Marks a part of a view for a tool that writes the code which binds it, and proposes how.</summary>
public sealed class DataContext : Component
{
    public WidgetType Type;
    public DataSyncType SyncType;
    public BinderType BindType;

    /// <summary>The rest is the tool's own.</summary>
    public string ModelName = "", ModelField = "";

    public int FieldIndex;

    [NotData]
    public Type? ModelType { get; set; }

    /// <summary>
    /// The first match wins, so the order of the arms decides for objects with several components.
    /// Image is tried last: an object with both a Button and an Image is a Button. A View is known
    /// by its name and by a parent that has a Canvas.
    /// </summary>
    public static WidgetType DoProbeType(SceneObject widget) => widget switch
    {
        _ when widget.Get<Canvas>() is not null && widget.Get<CanvasScaler>() is not null => WidgetType.Canvas,
        { Parent: { } parent } when parent.Get<Canvas>() is not null && (widget.Name.EndsWith("View") || widget.Name.EndsWith("Item")) => WidgetType.View,
        _ when widget.Get<Button>() is not null => WidgetType.Button,
        _ when widget.Get<Text>() is not null => WidgetType.Text,
        _ when widget.Get<InputField>() is not null => WidgetType.InputField,
        _ when widget.Get<Dropdown>() is not null => WidgetType.Dropdown,
        _ when widget.Get<Toggle>() is not null => WidgetType.Toggle,
        _ when widget.Get<Slider>() is not null => WidgetType.Slider,
        _ when widget.Get<ScrollView>() is not null => WidgetType.ScrollView,
        _ when widget.Get<Image>() is not null => WidgetType.Image,
        _ => WidgetType.Unknown,
    };

    public static BinderType DoProbeBindType(WidgetType type) => type switch
    {
        WidgetType.Text => BinderType.Bind_Text,
        WidgetType.Image => BinderType.Bind_Sprite,
        WidgetType.InputField => BinderType.Bind_InputField,
        WidgetType.Slider => BinderType.Bind_Slider,
        _ => BinderType.Bind_None,
    };

    /// <summary>Code can be written for it: the name begins like that of a field.</summary>
    public static bool CheckName(string name) => name is [var first, ..] && (char.IsLetter(first) || first is '_' or '@');

    public void Detect()
    {
        Type = DoProbeType(Object);
        BindType = DoProbeBindType(Type);
        // A name such as "1Title" fails here: the type falls back to Unknown and the error is
        // logged.
        if (CheckName(Object.Name))
        {
            SetDefaultSyncAndBindType();
            return;
        }
        Type = WidgetType.Unknown;
        Debugger.LogError($"UIProber: 对象名包含非法字符(不能以数字开头), 生成代码会导致错误, {Object.Name} ");
    }

    /// <summary>
    /// The right side is read before either property is written, so a type without an arm of its
    /// own keeps both values, and a Toggle keeps its BindType.
    /// </summary>
    public void SetDefaultSyncAndBindType() => (BindType, SyncType) = Type switch
    {
        WidgetType.Button => (BinderType.Bind_None, DataSyncType.None),
        WidgetType.Text => (BinderType.Bind_Text, DataSyncType.ModelToView),
        WidgetType.Image => (BinderType.Bind_Sprite, DataSyncType.ModelToView),
        WidgetType.InputField => (BinderType.Bind_InputField, DataSyncType.TwoWay),
        WidgetType.Toggle => (BindType, DataSyncType.TwoWay),
        WidgetType.Slider => (BinderType.Bind_Slider, DataSyncType.ModelToView),
        WidgetType.ScrollView => (BinderType.Bind_List, DataSyncType.ModelToView),
        _ => (BindType, SyncType),
    };

    /// <summary>
    /// Compares by declaration order, from Text (4) to ScrollView (10). Unknown, Canvas, View and
    /// Button lie below it, so a new member's place in the enum decides its answer.
    /// </summary>
    public bool NeedBindProperty() => Type is >= WidgetType.Text and <= WidgetType.ScrollView;
}
