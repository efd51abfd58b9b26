using System.Text;

namespace Duskwharf.ProtobufText;

/// <summary>Knows one kind of token.</summary>
public abstract class Matcher
{
    /// <summary>Its tokens are dropped.</summary>
    public bool IsIgnored { get; private set; }

    /// <summary>Takes a token at the cursor; gives none, and leaves the cursor, when none of its kind starts there.</summary>
    public abstract Token? Match(Tokenizer at);

    public Matcher Ignore()
    {
        IsIgnored = true;
        return this;
    }
}

/// <summary>Takes full stops freely: whether it is a number, the conversion decides.</summary>
public sealed class NumeralMatcher : Matcher
{
    public override Token? Match(Tokenizer at) =>
        char.IsAsciiDigit(at.Current) || at.Current == '-' ? new(TokenType.Number, at.TakeRun(next => char.IsAsciiDigit(next) || next == '.')) : null;
}

/// <summary>A quote of either kind ends the text, and so does the end of the line.</summary>
public sealed class StringMatcher : Matcher
{
    public override Token? Match(Tokenizer at)
    {
        if (at.Current is not ('"' or '\''))
            return null;
        var text = new StringBuilder();
        for (at.Consume(); !at.EOF() && at.Current is not ('"' or '\'' or '\n'); at.Consume())
        {
            var escaped = at.Current != '\\' ? null : at.Peek(1) switch
            {
                'n' => '\n',
                'r' => '\r',
                '"' or '\'' or '\\' => at.Peek(1),
                _ => (char?)null,
            };
            text.Append(escaped ?? at.Current);
            at.Consume(escaped is null ? 0 : 1);
        }
        at.Consume();
        return new(TokenType.String, text.ToString());
    }
}

public sealed class WhitespaceMatcher : Matcher
{
    private static readonly Token WhiteToken = new(TokenType.Whitespace);

    public static bool IsWhiteSpace(char letter) => letter is '\t' or '\n' or '\r' or ' ';

    public override Token? Match(Tokenizer at)
    {
        if (!IsWhiteSpace(at.Current))
            return null;
        for (var lines = at.TakeRun(IsWhiteSpace).Count('\n'); lines > 0; lines--)
            at.IncLine();
        return WhiteToken;
    }
}

public sealed class CommentMatcher : Matcher
{
    public override Token? Match(Tokenizer at) => at.Current == '#' ? new(TokenType.Comment, at.TakeRun(next => next != '\n')[1..]) : null;
}

public sealed class TokenMatcher(TokenType type, string word) : Matcher
{
    public override Token? Match(Tokenizer at)
    {
        if (word.Where((letter, i) => at.Peek(i) != letter).Any())
            return null;
        at.Consume(word.Length);
        return new(type, word);
    }
}

public sealed class IdentifierMatcher : Matcher
{
    public override Token? Match(Tokenizer at) =>
        char.IsLetter(at.Current) || at.Current == '_' ? new(TokenType.Identifier, at.TakeRun(next => char.IsLetterOrDigit(next) || next == '_')) : null;
}

/// <summary>Always matches, so it comes last.</summary>
public sealed class UnknownMatcher : Matcher
{
    public override Token Match(Tokenizer at) => new(TokenType.Unknown, at.TakeRun(_ => false));
}
