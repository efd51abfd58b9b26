/*
 * Cuts a source text into tokens and hands them out one at a time, with one token of lookahead.
 * Matchers must be added before Start, and Start called before Peek or Read. Tokens are made
 * lazily, as Read advances.
 */
namespace Duskwharf.ProtobufText;

public sealed class Lexer
{
    private readonly List<Matcher> _tokenmatcher = [];
    private IEnumerator<Token>? _tokeniter;
    private int _line = 1;

    /// <summary>The first that matches decides.</summary>
    public void AddMatcher(Matcher matcher) => _tokenmatcher.Add(matcher);

    public IEnumerable<Token> Tokenize(string source)
    {
        for (var at = new Tokenizer(source); !at.EOF();)
        {
            // First throws when nothing matches, so the last matcher added has to take any
            // character.
            var (matcher, token) = _tokenmatcher.Select(matcher => (matcher, token: matcher.Match(at))).First(tried => tried.token is not null);
            _line = at.Line;
            if (!matcher.IsIgnored)
                yield return token!;
        }
        yield return new(TokenType.EOF);
    }

    public void Start(string source)
    {
        _tokeniter = Tokenize(source).GetEnumerator();
        // An enumerator stands before its first item, so without this step Peek would throw.
        _tokeniter.MoveNext();
    }

    public Token Peek() => _tokeniter?.Current ?? throw new InvalidOperationException($"Call {nameof(Start)} first.");

    /// <summary>At the end it keeps giving the end token.</summary>
    public Token Read()
    {
        var token = Peek();
        if (token.Type != TokenType.EOF)
            _tokeniter!.MoveNext();
        return token;
    }

    public override string ToString() => _tokeniter is null ? nameof(Lexer) : $"{Peek()} @line {_line}";
}
