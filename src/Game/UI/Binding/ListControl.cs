/*
 * Makes one view from a template for each entry of a collection and finds it again by its key.
 * BindCollection ties the two together: the collection's events call Add and Remove, and a total
 * change rebuilds all the views. The list keeps no table of its own; it searches the children of
 * Content each time.
 */
namespace Duskwharf;

/// <summary>Keeps a view for each entry of a collection.</summary>
public sealed class ListControl : Component
{
    /// <summary>The views lie below it.</summary>
    public required SceneObject Content;

    public required Template ItemTemplate;

    /// <summary>A note for whoever edits the template.</summary>
    public string ItemModelName = "";

    public void Add<TView>(object key, BaseModel value)
        where TView : BaseItemView, new()
    {
        var view = Templates.Make(ItemTemplate, Content).Add<TView>();
        view.ItemKey = key;
        view.Bind(value);
    }

    /// <summary>
    /// Keys arrive as objects, so Equals is needed: two boxed copies of 5 match by value, where ==
    /// would compare references.
    /// </summary>
    public TView? Get<TView>(object key)
        where TView : BaseItemView => All<TView>().FirstOrDefault(view => Equals(view.ItemKey, key));

    public void Remove<TView>(object key)
        where TView : BaseItemView => Get<TView>(key)?.Object.Destroy();

    public void Clear<TView>()
        where TView : BaseItemView
    {
        // The copy is finished before the first view is destroyed, so the loop does not walk the
        // children while they change.
        foreach (var view in All<TView>().ToList())
            view.Object.Destroy();
    }

    private IEnumerable<TView> All<TView>()
        where TView : BaseItemView => Content.Children.Where(static child => child.Exists && child.Active).Select(static child => child.Get<TView>()).OfType<TView>();
}

public static class BindingUtility
{
    /// <summary>From now on the list shows what the collection holds.</summary>
    public static void BindCollection<TKey, TModel, TView>(ObservableCollection<TKey, TModel> presenterCollection, ListControl viewList)
        where TKey : notnull
        where TModel : BaseModel
        where TView : BaseItemView, new()
    {
        // Nothing here unsubscribes, so binding the same pair twice would make two views for each
        // added entry.
        presenterCollection.OnItemAdded += (key, model) => viewList.Add<TView>(key, model);
        presenterCollection.OnItemRemoved += key => viewList.Remove<TView>(key);
        presenterCollection.OnItemTotalChanged += () =>
        {
            viewList.Clear<TView>();
            presenterCollection.Visit((key, model) =>
            {
                viewList.Add<TView>(key, model);
                return true;
            });
        };
    }
}
