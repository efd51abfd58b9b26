/*
 * Stores one outcome, resolved or rejected, and passes it to listeners by way of routines. An
 * executor or a wait starts in _Begin and reports to _OnResolved or _OnRejected. The first report
 * closes _accept, and Settle records the outcome and queues a delivery pass for the next frame.
 * That pass hands the listed items to Deliver, where a continuation's result settles the chained
 * promise. Values travel as object and are cast back in Convert.
 */
namespace Duskwharf.Brask.Utilities;

/// <summary>
/// A value or a failure that arrives later. Continuations run in the frame after it settles, and never once the object
/// that it is bound to has been destroyed. This is the untyped core; use <see cref="Promise{R}"/>.
/// </summary>
public class Promise
{
    private const string Uncaught = "Uncaught rejected state in promise";

    /// <summary>
    /// Runs the routines of promises that are bound to nothing, or to something that is not a
    /// Component.
    /// </summary>
    private static readonly PerWorld<PromiseHost> s_instance = new(() => Utility.Kept<PromiseHost>(nameof(Promise)));

    private readonly IMortal _bindObj;
    private List<NextItem>? _thenList;
    private State _state;
    private object? _result;
    /// <summary>
    /// Can be false while _state is still Pending: the promise has then adopted another one and
    /// waits for its outcome.
    /// </summary>
    private bool _accept = true;
    /// <summary>
    /// True while a delivery pass is queued, so that listeners added in the meantime share it.
    /// </summary>
    private bool _waitingOnResult;

    private protected Promise(IMortal? bindObj) => _bindObj = bindObj ?? s_instance.Value;

    public delegate void DRun<R>(Action<R> resolve, Action<object?> reject);

    public delegate RN DNext<in R, out RN>(R value);

    public delegate void DVNext<in R>(R value);

    public delegate RN DNextV<out RN>();

    public delegate void DVNextV();

    private enum State
    {
        Pending,
        Resolved,
        Rejected,
    }

    /// <summary>
    /// A promise given as the value comes back as it is, with its own binding. A plain value needs
    /// no pass yet, because Append queues one when somebody listens.
    /// </summary>
    private protected static Promise _Resolve(object? value, IMortal? bindObj) =>
        value as Promise ?? new Promise(bindObj) { _accept = false, _state = State.Resolved, _result = value };

    private protected static Promise _Reject(object? reason, IMortal? bindObj)
    {
        var rejected = new Promise(bindObj);
        // Queues a pass at once; if nobody has listened by then, the reason is logged as uncaught.
        rejected._OnRejected(reason);
        return rejected;
    }

    private protected static Promise _Terminate() => new(null);

    private protected static Promise _Wait(object wait, IMortal? bindObj)
    {
        var waiting = new Promise(bindObj);
        waiting._Begin(wait, static (resolve, _) => resolve(null));
        return waiting;
    }

    private protected static Promise _All(Promise[] inputs, IMortal? bindObj)
    {
        var (all, results, missing) = (new Promise(bindObj), new object?[inputs.Length], inputs.Length);
        foreach (var (index, input) in inputs.Index())
        {
            input.Follow(all._OnRejected, value =>
            {
                // Stored by index, so the values keep the input order however they arrive. With 3
                // inputs, missing goes 2, 1, 0, and the last one resolves. A rejection before that
                // settles the result, and later reports are ignored.
                results[index] = value;
                if (--missing == 0)
                    all._OnResolved(results);
            });
        }
        return all;
    }

    private protected static Promise _Race(Promise[] inputs, IMortal? bindObj)
    {
        var first = new Promise(bindObj);
        foreach (var input in inputs)
            input.Follow(first._OnRejected, first._OnResolved);
        return first;
    }

    private protected static Promise<R> ToPromise<R>(Promise raw) =>
        new((DRun<R>)((resolve, reject) => raw.Follow(reject, value => resolve(Convert<R>(value)))), raw._bindObj);

    /// <summary>
    /// Null becomes the default, such as 0 for an int; waits and void callbacks hand on null. Any
    /// other value must be castable to R.
    /// </summary>
    private protected static R Convert<R>(object? value) => value is null ? default! : (R)value;

    /// <param name="wait">Anything that a routine can yield; with none, the executor runs inside this call.</param>
    private protected void _Begin(object? wait, DRun<object?> run) => StartRoutine(_BeginRoutine(wait, run));

    private protected Promise _Then(DNext<object?, object?>? onResolved, DNext<object?, object?>? onRejected)
    {
        var chained = new Promise(_bindObj);
        Append(new(onResolved, onRejected, chained));
        return chained;
    }

    private protected static DNext<object?, object?> Returning(Action<object?> action) => value =>
    {
        action(value);
        return null;
    };

    private static void LogUncaught(object? reason) => Log.Error($"{Uncaught}\n{reason}");

    /// <summary>
    /// There is no chained promise here, so an exception in either callback is logged and not
    /// passed on.
    /// </summary>
    private void Follow(Action<object?> onRejected, Action<object?> onResolved) => Append(new(Returning(onResolved), Returning(onRejected), null));

    private void Append(NextItem item)
    {
        (_thenList ??= []).Add(item);
        // A listener that comes after settlement needs a pass of its own; earlier ones are served
        // by Settle.
        if (_state != State.Pending)
            _End();
    }

    private void _OnResolved(object? value)
    {
        if (!_accept)
            return;
        // Closed before adopting, so that a second report cannot overtake the adopted promise. Its
        // callbacks call Settle directly, as _OnResolved would now turn them away.
        _accept = false;
        if (value is Promise adopted)
            adopted.Follow(reason => Settle(State.Rejected, reason), result => Settle(State.Resolved, result));
        else
            Settle(State.Resolved, value);
    }

    private void _OnRejected(object? reason)
    {
        if (!_accept)
            return;
        _accept = false;
        Settle(State.Rejected, reason);
    }

    private void Settle(State state, object? result)
    {
        (_state, _result) = (state, result);
        _End();
    }

    private void _End()
    {
        if (_waitingOnResult)
            return;
        _waitingOnResult = true;
        StartRoutine(_EndRoutine());
    }

    private void StartRoutine(IEnumerator steps)
    {
        if (_bindObj.Exists)
            (_bindObj as Component ?? s_instance.Value).RunNow(steps);
    }

    private IEnumerator _BeginRoutine(object? wait, DRun<object?> run)
    {
        // Stands outside the try, because C# allows no yield return in a try block that has a
        // catch.
        if (wait is not null)
            yield return wait;
        try
        {
            // The object may have been destroyed during the wait.
            if (_bindObj.Exists)
                run(_OnResolved, _OnRejected);
        }
        catch (Exception failure)
        {
            _OnRejected(failure);
        }
    }

    private IEnumerator _EndRoutine()
    {
        yield return null;
        // Cleared before delivery, so that a continuation that listens to this same promise can
        // queue another pass.
        _waitingOnResult = false;
        _OnResult();
    }

    private void _OnResult()
    {
        if (_thenList is not { } items)
        {
            if (_state == State.Rejected)
                LogUncaught(_result);
            return;
        }
        // Empty is not the same as none: somebody has listened, so a rejection does not count as uncaught.
        _thenList = [];
        // The check comes before each item, so a continuation that destroys the bound object stops
        // the remaining ones.
        foreach (var item in items.TakeWhile(_ => _bindObj.Exists))
            Deliver(item);
    }

    private void Deliver(NextItem item)
    {
        try
        {
            // A missing handler passes the outcome on unchanged. After a rejection with "x", a
            // step with only a resolve handler rejects with "x" too; a following reject handler
            // receives "x", and its result resolves the next promise, so the chain has recovered.
            if ((_state == State.Resolved ? item.resolve : item.reject) is { } continuation)
            {
                var outcome = continuation(_result);
                item.promise?._OnResolved(outcome);
            }
            else if (_state == State.Resolved)
            {
                item.promise?._OnResolved(_result);
            }
            else
            {
                item.promise?._OnRejected(_result);
            }
        }
        catch (Exception failure)
        {
            if (item.promise is null)
                LogUncaught(failure);
            item.promise?._OnRejected(failure);
        }
    }

    private readonly record struct NextItem(DNext<object?, object?>? resolve, DNext<object?, object?>? reject, Promise? promise);

    private sealed class PromiseHost : Component;
}
