namespace Duskwharf;

/// <summary>Shows where a tap has been felt, if the content has a template "ui/tap".</summary>
public sealed class TouchEFManager : PlainSingleton<TouchEFManager>
{
    public void GenerateEF(Vector3 position) => SceneObjectPool.Instance.GetObject(Resources.Load<Template>("ui/tap"), position);
}
