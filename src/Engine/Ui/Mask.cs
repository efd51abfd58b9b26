namespace Engine2D;

/// <summary>What lies on this object or below it is seen and hit only inside the upright box around its rectangle.</summary>
public sealed class Mask : Component, IUiElement;
