namespace Duskwharf.Building;

/// <summary>Wherever code names a row, its number stands in the program as it is.</summary>
internal static class NumbersInCode
{
    private static readonly byte[] program = File.ReadAllBytes(typeof(Main).Assembly.Location);

    public static bool Contain(int id) => program.AsSpan().IndexOf(BitConverter.GetBytes(id)) >= 0;
}
