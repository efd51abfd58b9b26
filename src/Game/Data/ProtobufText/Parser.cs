/*
 * Turns protobuf text into property values on the object behind a Message. Merge takes tokens from
 * the lexer and handles one field per round, with _token as the token in hand and _msg as the
 * block being filled. An opening brace pushes the outer message on the stack, and a closing one
 * pops it.
 */
namespace Duskwharf.ProtobufText;

/// <summary>Reads <c>a: 1 m { b: "two" }</c> into an object. Mistakes throw <see cref="FormatException"/>.</summary>
public sealed class Parser
{
    private readonly Lexer _lexer = new();
    private readonly Stack<Message?> _msgStack = [];
    private Token _token = new(TokenType.None);
    /// <summary>
    /// Null inside a block whose field the object lacks. Blocks nested there are null too, so
    /// braces still pair up, but a value in one throws.
    /// </summary>
    private Message? _msg;

    public Parser()
    {
        Matcher[] matchers =
        [
            new NumeralMatcher(), new StringMatcher(), new WhitespaceMatcher().Ignore(), new CommentMatcher().Ignore(),
            new TokenMatcher(TokenType.Comma, ":"), new TokenMatcher(TokenType.LSqualBracket, "["), new TokenMatcher(TokenType.RSqualBracket, "]"),
            new TokenMatcher(TokenType.LBrace, "{"), new TokenMatcher(TokenType.RBrace, "}"), new IdentifierMatcher(), new UnknownMatcher(),
        ];
        // The order counts: UnknownMatcher takes any character and would hide every matcher added
        // after it.
        Array.ForEach(matchers, _lexer.AddMatcher);
    }

    public void Merge(string src, Message msg)
    {
        _msg = msg;
        // A text that failed halfway may have left blocks open.
        _msgStack.Clear();
        _lexer.Start(src);
        for (Next(); _token.Type != TokenType.EOF; Next())
        {
            if (_token.Type != TokenType.RBrace)
                ReadField();
            else if (!_msgStack.TryPop(out _msg))
                Error($"no message is open @ {_lexer}");
        }
    }

    public void Next() => _token = _lexer.Read();

    public void Expect(TokenType t)
    {
        if (_token.Type != t)
            Error($"expect token: {t} @ {_lexer}");
        Next();
    }

    public void Error(string str) => throw new FormatException(str);

    public override string ToString() => _token.ToString();

    // Ends on the field's last token.
    private void ReadField()
    {
        var field = _token.Value!;
        Expect(TokenType.Identifier);
        if (_token.Type == TokenType.LBrace)
        {
            OnMsgBegin(field);
            return;
        }
        // For "a: 1" the colon is in hand here, and Next moves on to the 1, which Merge's own Next
        // then leaves behind.
        var isValue = _token.Type == TokenType.Comma;
        Next();
        if (isValue)
            OnSetValue(field, _token.Value);
    }

    private void OnMsgBegin(string field)
    {
        _msgStack.Push(_msg);
        _msg = _msg?.AddMessage(field);
    }

    private void OnSetValue(string field, string? value)
    {
        try
        {
            (_msg ?? throw new InvalidOperationException($"\"{field}\" stands in a block that names no field.")).SetValue(field, value);
        }
        catch (Exception failure)
        {
            Error($"{failure}{_lexer}");
        }
    }
}
