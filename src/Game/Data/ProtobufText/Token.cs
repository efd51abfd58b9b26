using System.Globalization;

namespace Duskwharf.ProtobufText;

public enum TokenType
{
    None,
    Unknown,
    Whitespace,
    Comment,
    EOF,
    Identifier,
    Number,
    String,

    /// <summary>The colon.</summary>
    Comma,
    DoubleQuote,
    SingleQuote,
    Sub,
    LSqualBracket,
    RSqualBracket,
    LBrace,
    RBrace,
}

public sealed record Token(TokenType Type, string? Value = null)
{
    public float ToNumber() => float.Parse(Value ?? "", CultureInfo.InvariantCulture);

    public override string ToString() => $"{Type} {Value}";
}

/// <summary>A place in a text. Beyond the end it reads the character 0.</summary>
public sealed class Tokenizer(string source)
{
    public int Index { get; private set; }

    /// <summary>Counted from 0.</summary>
    public int Line { get; private set; }

    public char Current => Peek(0);
    public int CharLeft => source.Length - Index;

    public char Peek(int offset) => EOF(offset) ? '\0' : source[Index + offset];

    public bool EOF(int offset = 0) => offset >= CharLeft;

    public void Consume(int count = 1) => Index += count;

    public void IncLine() => Line++;

    /// <summary>Takes the present character, and all that follow while they pass the test.</summary>
    public string TakeRun(Func<char, bool> goesOn)
    {
        var start = Index;
        do
            Consume();
        while (!EOF() && goesOn(Current));
        return source[start..Index];
    }

    public override string ToString() => $"{Current}";
}
