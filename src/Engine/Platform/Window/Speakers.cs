using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine2D;

/// <summary>The audio device. It asks the mixer for sound on a thread of its own.</summary>
internal sealed unsafe class Speakers(Mixer mixer) : IDisposable
{
    private const int FramesAtOnce = 512;

    private GCHandle<Mixer> handle = new(mixer);
    private SDL_AudioStream* stream;

    public Mixer Mixer => mixer;

    /// <summary>Gives none where there is no device: the game then runs silent.</summary>
    public static Speakers? Open(Mixer mixer)
    {
        var speakers = new Speakers(mixer);
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Rate };

        // Twice what the library takes by itself: a busy machine tore holes into the sound.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "2048");
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            speakers.stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle<Mixer>.ToIntPtr(speakers.handle));
        if (speakers.stream is not null && SDL_ResumeAudioStreamDevice(speakers.stream))
            return speakers;
        Log.Warning($"There is no sound: {SDL_GetError()}");
        speakers.Dispose();
        return null;
    }

    /// <summary>Parts with the sound server, so that the next one to open speakers looks for it again.</summary>
    public static void Forget()
    {
        // Else the library might take the card itself, before the server is back, and keep it from that.
        if (SDL_GetCurrentAudioDriver() is { } driver)
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, driver);
        while (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) != 0)
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    public void Dispose()
    {
        if (stream is not null)
            SDL_DestroyAudioStream(stream);
        handle.Dispose();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint mixer, SDL_AudioStream* stream, int bytesWanted, int bytesInAll)
    {
        var frames = stackalloc Vector2[FramesAtOnce];
        for (; bytesWanted > 0; bytesWanted -= FramesAtOnce * sizeof(Vector2))
        {
            GCHandle<Mixer>.FromIntPtr(mixer).Target.Mix(new Span<Vector2>(frames, FramesAtOnce));
            SDL_PutAudioStreamData(stream, (nint)frames, FramesAtOnce * sizeof(Vector2));
        }
    }
}
