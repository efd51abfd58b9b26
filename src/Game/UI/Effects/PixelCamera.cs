using Duskwharf.Tarn;

namespace Duskwharf;

/// <summary>Shows a picture in place of what its camera sees.</summary>
public sealed class PixelCamera : TarnBehaviour
{
    [NotData]
    public Texture? InputTexture;

    protected override void OnPostProcess(RenderTarget source, RenderTarget target) => target.Fill(InputTexture ?? source);
}
