/*
 * Keeps the launch views on a stack whose index 0 is the top. Push takes a living view from
 * _PooledUIList or has Make build one from its database row, then shows it and puts it in front.
 * Pop shows the entry below the top, hides the leaving view and destroys it unless it is to be
 * kept. _PooledUIList holds the views that Make has built, on the stack or off it, until they are
 * destroyed.
 */
namespace Duskwharf;

public enum UIView
{
    LaunchView,
    StartView,
}

public sealed class UIData
{
    public UIView Id;
    public string templatePath = "";

    /// <summary>The view is kept when it leaves the stack; else it is destroyed.</summary>
    public bool PoolOnLoad;
}

public sealed class UIDatabase
{
    public const string Path = "Config/UIDatabase";

    /// <summary>The first row of an id counts.</summary>
    public List<UIData> _Database = [];

    public int COUNT => _Database.Count;

    public void Add(UIData row) => _Database.Add(row);

    public void Remove(UIData row) => _Database.Remove(row);

    public void RemoveAt(int index) => _Database.RemoveAt(index);

    /// <summary>
    /// An index out of range, negative ones included, gives null.
    /// </summary>
    public UIData? GameUI(int index) => _Database.ElementAtOrDefault(index);

    /// <summary>
    /// Hands out the list itself, so whatever a caller adds or removes changes the database.
    /// </summary>
    public List<UIData> GetDatabase() => _Database;

    /// <summary>
    /// Orders by the names of the ids, not their numbers, and reorders the list in place.
    /// </summary>
    public void SortAlphabeticallyAtoZ() => _Database.Sort(static (a, b) => string.CompareOrdinal($"{a.Id}", $"{b.Id}"));
}

/// <summary>The stack of the launch views. The views of play have <see cref="UIManager"/>.</summary>
public sealed class ViewManager : ComponentSingleton<ViewManager>
{
    private readonly List<UIViewBehaviour> _Stack = [], _PooledUIList = [];

    /// <summary>Does nothing when it is on top already, even hidden.</summary>
    public void Show(UIView id, bool hidePrevious = false, bool isPlayHideTween = true, bool firstChild = false)
    {
        ForgetDestroyed();
        // On an empty stack the left side is null, which differs from every id, so the view is
        // pushed. Only the top is compared; a view further down does not stop the push.
        if (_Stack.FirstOrDefault()?.Id != id)
            Push(id, hidePrevious, isPlayHideTween, firstChild);
    }

    /// <param name="firstChild">It is drawn below the others.</param>
    public void Push(UIView id, bool hidePrevious = false, bool isPlayHideTween = true, bool firstChild = false)
    {
        ForgetDestroyed();
        if (hidePrevious)
            HideTopUI(isPlayHideTween);
        // Make runs only when no living view has this id, so a kept view returns as the same
        // object. If both give null, Make has logged the error and the stack stays as it was.
        if ((GetPooledUIByName(id) ?? Make(id)) is not { } view)
            return;
        var canvas = Scene.Find("@ViewCanvas");
        if (canvas is null)
            Debugger.LogError("There is no ViewCanvas");
        view.Object.SetParent(canvas, keepWorld: false);
        if (firstChild)
            view.Object.SetFirst();
        else
            view.Object.SetLast();
        view.Show();
        _Stack.Insert(0, view);
    }

    /// <summary>It stays on the stack.</summary>
    public void HideTopUI(bool isPlayHideTween = true) => _Stack.FirstOrDefault()?.Hide(isPlayHideTween);

    public void CloseCurTopUI(bool isPlayShowTween = true) => Pop(_Stack.FirstOrDefault(), isPlayShowTween, "there is no more item in stack");

    public void Close(UIView id, bool isPlayShowTween = true) => Pop(GetUI(id), isPlayShowTween, "There is no Active Widget by this Id");

    public void ClearStack()
    {
        // The pool list also holds the views on the stack, so walking it reaches both. DestroyUI
        // must not change that list meanwhile, since ForEach throws when it does. Nothing is
        // hidden first, so no hide tween plays.
        _PooledUIList.ForEach(view => view.DestroyUI());
        _PooledUIList.Clear();
        _Stack.Clear();
    }

    public void UpdateUI(UIView name) => GetUI(name)?.UpdateUI();

    public UIViewBehaviour? GetUI(UIView name) => _Stack.Find(view => view.Id == name);

    public UIViewBehaviour? GetPooledUIByName(UIView name) => _PooledUIList.Find(view => view.Id == name);

    // This manager outlasts the scene in which its views stand.
    private void ForgetDestroyed()
    {
        _Stack.RemoveAll(view => !view.Exists);
        _PooledUIList.RemoveAll(view => !view.Exists);
    }

    private UIViewBehaviour? Make(UIView id)
    {
        // A missing database, a missing row and a missing template all end in the same error and
        // null.
        var row = Resources.Load<UIDatabase>(UIDatabase.Path)?._Database.Find(data => data.Id == id);
        if (row is null || Resources.Load<Template>(row.templatePath) is not { } template)
        {
            Log.Error($"{UIDatabase.Path} has no row with a template for {id}.");
            return null;
        }
        var view = Templates.Make(template).Need<UIViewBehaviour>();
        (view.Id, view.IsPoolOnLoad, view.Object.Name) = (id, row.PoolOnLoad, template.Name);
        // Views that are not to be kept go in as well. That lets ClearStack find them, and Drop
        // takes them out again.
        _PooledUIList.Add(view);
        return view;
    }

    private void Pop(UIViewBehaviour? view, bool isPlayShowTween, string ifNone)
    {
        // Read while the leaving view is still on the stack. When B closes above A, A is at index
        // 1 here, but would be at 0 after the Remove below.
        _Stack.ElementAtOrDefault(1)?.Show(isPlayShowTween);
        if (view is null)
        {
            Debugger.Log(ifNone);
            return;
        }
        // The leaving view plays its hide tween in any case; isPlayShowTween concerns only the one
        // that comes back.
        view.Hide();
        _Stack.Remove(view);
        if (view.IsPoolOnLoad)
            return;
        // Asked after Hide, because Hide is what starts the tween. Drop replaces the callback on
        // it that would have deactivated the object, so the view goes only when that tween is
        // done. With no tween running it is dropped at once.
        if (view.Tweens?.GetTweenHandler() is { IsRunning: true } leaving)
            leaving.OnDone = Drop;
        else
            Drop();

        void Drop()
        {
            _PooledUIList.Remove(view);
            view.DestroyUI();
        }
    }
}
