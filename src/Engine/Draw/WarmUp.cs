namespace Engine2D;

/// <summary>The first drawing of each kind makes the driver compile a program. Better now than in the middle of play.</summary>
internal static class WarmUp
{
    public static void Run()
    {
        if (Graphics.Current.IsSoftware)
            return;
        var (sample, target) = (new RenderTarget(4, 4), new RenderTarget(16, 9));
        var sprite = Sprite.From(sample);
        using (var painter = Painter.Begin(target.BeginDrawing(), target.Area))
        {
            painter.DrawBox(Screen.Whole, Matrix3x2.Identity, Color.Black with { A = 0.5f });
            foreach (var shader in Shader.All)
            {
                var material = new Material(shader);
                material.SetFloat("_AlphaTreshold", 0.5f);
                painter.DrawSprite(sprite, Screen.Whole, Matrix3x2.Identity, Color.White with { A = 0.5f }, material);
            }
        }
        target.ToBitmap().Dispose();
        sample.Free();
        target.Free();
    }
}
