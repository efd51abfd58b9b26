/*
 * Puts a typed face on the untyped core. The static makers and the Then and Catch overloads build
 * a raw promise, and ToPromise wraps it in a typed one that follows it. RemoveGeneric turns each
 * callback into one from object to object, and Chain registers the pair. A callback may return a
 * plain value or a promise: the core tells them apart at run time, so both kinds of overload share
 * one path.
 */
namespace Duskwharf.Brask.Utilities;

/// <summary>A promise of an <typeparamref name="R"/>. A callback that gives a promise makes the chain wait for that one.</summary>
public sealed class Promise<R> : Promise
{
    /// <summary>The executor runs inside this call. If it throws, the promise is rejected.</summary>
    public Promise(DRun<R> run, IMortal? bindObj = null)
        : base(bindObj) => _Begin(null, (resolve, reject) => run(value => resolve(value), reject));

    /// <summary>The executor resolves with another promise, whose outcome becomes this one's.</summary>
    public Promise(DRun<Promise<R>> run, IMortal? bindObj = null)
        : base(bindObj) => _Begin(null, (resolve, reject) => run(resolve, reject));

    public static Promise<R> Resolve(R value, IMortal? bindObj = null) => ToPromise<R>(_Resolve(value, bindObj));

    /// <summary>
    /// The result is a new promise that follows the given one and takes over its binding.
    /// </summary>
    public static Promise<R> Resolve(Promise<R> followed, IMortal? bindObj = null) => ToPromise<R>(_Resolve(followed, bindObj));

    /// <summary>
    /// The typed wrapper listens to the raw rejection before its pass runs, so an unheard reason is
    /// logged once, by the wrapper.
    /// </summary>
    public static Promise<R> Reject(object? reason, IMortal? bindObj = null) => ToPromise<R>(_Reject(reason, bindObj));

    /// <summary>Never settles, and so ends a chain without a word.</summary>
    public static Promise<R> Terminate() => ToPromise<R>(_Terminate());

    /// <summary>Resolves with nothing after a wait or a routine.</summary>
    public static Promise<R> Wait(object wait, IMortal? bindObj = null) => ToPromise<R>(_Wait(wait, bindObj));

    /// <summary>Resolves with an array of the values, in the order of the inputs.</summary>
    public static Promise<R> All(Promise[] inputs, IMortal? bindObj = null) => ToPromise<R>(_All(inputs, bindObj));

    /// <summary>
    /// The first input to settle decides, whether it resolves or rejects; later ones are ignored.
    /// The winning value must be castable to R.
    /// </summary>
    public static Promise<R> Race(Promise[] inputs, IMortal? bindObj = null) => ToPromise<R>(_Race(inputs, bindObj));

    /// <summary>
    /// Without a reject handler, a rejection skips resolve and reaches the next step with its
    /// reason unchanged. An exception in either handler rejects the returned promise.
    /// </summary>
    public Promise<RN> Then<RN>(DNext<R, RN> resolve, DNext<object?, RN>? reject = null) => Chain<RN>(RemoveGeneric(resolve), RemoveGeneric(reject));

    public Promise<RN> Then<RN>(DNext<R, RN> resolve, DNext<object?, Promise<RN>> reject) => Chain<RN>(RemoveGeneric(resolve), RemoveGeneric(reject));

    public Promise<RN> Then<RN>(DNext<R, Promise<RN>> resolve, DNext<object?, RN>? reject = null) => Chain<RN>(RemoveGeneric(resolve), RemoveGeneric(reject));

    public Promise<RN> Then<RN>(DNext<R, Promise<RN>> resolve, DNext<object?, Promise<RN>> reject) => Chain<RN>(RemoveGeneric(resolve), RemoveGeneric(reject));

    public Promise<RN> Then<RN>(DNextV<RN> resolve, DNextV<RN>? reject = null) => Chain<RN>(RemoveGeneric(resolve), RemoveGeneric(reject));

    public Promise<RN> Then<RN>(DNextV<RN> resolve, DNextV<Promise<RN>> reject) => Chain<RN>(RemoveGeneric(resolve), RemoveGeneric(reject));

    public Promise<RN> Then<RN>(DNextV<Promise<RN>> resolve, DNextV<RN>? reject = null) => Chain<RN>(RemoveGeneric(resolve), RemoveGeneric(reject));

    public Promise<RN> Then<RN>(DNextV<Promise<RN>> resolve, DNextV<Promise<RN>> reject) => Chain<RN>(RemoveGeneric(resolve), RemoveGeneric(reject));

    /// <summary>
    /// Nothing comes back from these callbacks, so the returned promise resolves with null once one
    /// of them has run.
    /// </summary>
    public Promise<object> Then(DVNext<R> resolve, DVNext<object?>? reject = null) => Chain<object>(RemoveGeneric(resolve), RemoveGeneric(reject));

    public Promise<object> Then(DVNextV resolve, DVNextV? reject = null) => Chain<object>(RemoveGeneric(resolve), RemoveGeneric(reject));

    /// <summary>
    /// On success the handler is skipped and the value goes on, cast to RN, so an R must be
    /// castable to RN here. After a rejection, the handler's result takes its place.
    /// </summary>
    public Promise<RN> Catch<RN>(DNext<object?, RN> reject) => Chain<RN>(null, RemoveGeneric(reject));

    public Promise<RN> Catch<RN>(DNext<object?, Promise<RN>> reject) => Chain<RN>(null, RemoveGeneric(reject));

    public Promise<RN> Catch<RN>(DNextV<RN> reject) => Chain<RN>(null, RemoveGeneric(reject));

    public Promise<RN> Catch<RN>(DNextV<Promise<RN>> reject) => Chain<RN>(null, RemoveGeneric(reject));

    public Promise<object> Catch(DVNext<object?> reject) => Chain<object>(null, RemoveGeneric(reject));

    public Promise<object> Catch(DVNextV reject) => Chain<object>(null, RemoveGeneric(reject));

    /// <summary>
    /// A null callback stays null, which is how Deliver knows to pass the outcome through. The
    /// result is handed back as object, and a promise among such results is adopted by _OnResolved.
    /// </summary>
    private static DNext<object?, object?>? RemoveGeneric<T, RN>(DNext<T, RN>? call) => call is null ? null : value => call(Convert<T>(value));

    private static DNext<object?, object?>? RemoveGeneric<RN>(DNextV<RN>? call) => call is null ? null : _ => call();

    private static DNext<object?, object?>? RemoveGeneric<T>(DVNext<T>? call) => call is null ? null : Returning(value => call(Convert<T>(value)));

    private static DNext<object?, object?>? RemoveGeneric(DVNextV? call) => call is null ? null : Returning(_ => call());

    /// <summary>
    /// Each step makes two promises, the raw one and its typed wrapper, and each costs a frame. If
    /// this one settles in frame 10, a callback that returns a plain value runs in 11, the wrapper
    /// settles in 12 and the next callback runs in 13.
    /// </summary>
    private Promise<RN> Chain<RN>(DNext<object?, object?>? resolve, DNext<object?, object?>? reject) => ToPromise<RN>(_Then(resolve, reject));
}
