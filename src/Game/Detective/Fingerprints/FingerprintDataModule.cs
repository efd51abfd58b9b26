namespace Duskwharf;

public sealed class FingerprintDataModule : PlainSingleton<FingerprintDataModule>
{
    public void OnPrintObtain(int printId) => Unbuilt.Skip("fingerprint", printId);
}
