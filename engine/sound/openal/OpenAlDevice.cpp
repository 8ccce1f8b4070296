/*
 * Plays clips through OpenAL in one of two ways. Clips of up to LongestUnpacked seconds are
 * decoded whole into a buffer that is kept with the clip and shared by its voices; for a longer
 * one, each voice has a thread that decodes into a small ring of queued buffers. Voices and
 * buffers remember the context they were made in and compare it with the current one before they
 * are changed or freed, because they may outlive the device.
 */
#include "engine/sound/openal/OpenAlDevice.h"
#include "engine/device/Terminal.h"
#include "engine/object/Guard.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/SoundDecoder.h"
#include <condition_variable>
#include <mutex>
#include <thread>

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

namespace {
constexpr float LongestUnpacked = 4; // seconds; longer clips are decoded while they play
constexpr float NearBy = 15;         // world units; the whole screen is near, and heard in full

ALenum Format(int channels) { return channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16; }

void Fill(ALuint buffer, const SoundDecoder& decoder, const std::vector<int16_t>& samples) {
    alBufferData(buffer, Format(decoder.Channels()), samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(int16_t)), decoder.Rate());
}

/// A source on the device. After the device has gone it does nothing more.
class Voice : public AudioVoice {
public:
    explicit Voice(std::shared_ptr<AudioClip> clip) : m_context(alcGetCurrentContext()), m_clip(std::move(clip)) {
        // Clears an older error, so that the check below sees only what alGenSources did. A source
        // of 0 makes Exists false, and Play then returns null.
        alGetError();
        alGenSources(1, &m_source);
        if (alGetError() != AL_NO_ERROR) m_source = 0;
    }
    // The source goes here, before the member m_clip is released: OpenAL refuses to delete a
    // buffer that a source still uses.
    ~Voice() override {
        if (Exists()) alDeleteSources(1, &m_source);
    }
    bool Exists() const { return m_source && m_context == alcGetCurrentContext(); }

    void Change(const AudioTone& tone) override {
        if (!Exists()) return;
        alSourcef(m_source, AL_GAIN, tone.volume);
        alSourcef(m_source, AL_PITCH, tone.pitch);
        alSourcei(m_source, AL_SOURCE_SPATIALIZE_SOFT, tone.spatial); // stereo clips have a place too
        // With OpenAL's default distance model the volume is full up to 15 units and half at 30.
        alSourcef(m_source, AL_REFERENCE_DISTANCE, NearBy);
        alSource3f(m_source, AL_POSITION, tone.at.x, tone.at.y, -tone.at.z); // OpenAL is right-handed
    }

protected:
    ALCcontext* m_context;
    ALuint m_source = 0;
    std::shared_ptr<AudioClip> m_clip;
};

/// The samples of a short clip on the device.
struct Buffer : AudioClip::DeviceData {
    explicit Buffer(const AudioClip& clip) : context(alcGetCurrentContext()) {
        SoundDecoder decoder(clip.File());
        std::vector<int16_t> samples;
        // Read appends, so this gathers the whole clip.
        while (decoder.Read(samples)) {
        }
        alGenBuffers(1, &id);
        Fill(id, decoder, samples);
    }
    ~Buffer() override {
        if (context == alcGetCurrentContext()) alDeleteBuffers(1, &id);
    }
    ALCcontext* context;
    ALuint id = 0;
};

class ShortVoice : public Voice {
public:
    using Voice::Voice;
    void Start(float from, bool loop) {
        auto* buffer = dynamic_cast<Buffer*>(m_clip->deviceData.get());
        // The clip may still carry the data of an earlier device. That is replaced; its destructor
        // leaves OpenAL alone when its context is no longer current.
        if (!buffer || buffer->context != m_context) m_clip->deviceData = std::make_unique<Buffer>(*m_clip);
        alSourcei(m_source, AL_BUFFER, static_cast<ALint>(static_cast<Buffer&>(*m_clip->deviceData).id));
        alSourcei(m_source, AL_LOOPING, loop);
        alSourcef(m_source, AL_SEC_OFFSET, from);
        alSourcePlay(m_source);
    }
    void SetPaused(bool paused) override {
        if (!Exists()) return;
        ALint state = 0;
        alGetSourcei(m_source, AL_SOURCE_STATE, &state);
        // Only a playing source is paused and only a paused one resumed: alSourcePlay on a source
        // that has stopped would start it again from the beginning.
        if (paused && state == AL_PLAYING) alSourcePause(m_source);
        if (!paused && state == AL_PAUSED) alSourcePlay(m_source);
    }
};

/// A long clip: a thread of its own decodes it, always a few pieces ahead of what is heard.
class LongVoice : public Voice {
public:
    using Voice::Voice;
    void Start(float from, bool loop) {
        m_loop = loop;
        m_thread = std::jthread([this, from](std::stop_token stop) {
            // An exception that left the thread's function would end the whole program.
            try {
                Stream(stop, from);
            } catch (const std::exception& failure) {
                Log::Error(m_clip->Name(), ": ", failure.what());
            }
        });
    }
    ~LongVoice() override {
        // Assigning an empty jthread requests a stop and joins. The thread uses the source and the
        // buffers, so it must have ended before they are freed.
        m_thread = {}; // waits for its end
        if (!Exists()) return;
        alSourceStop(m_source);
        // Takes the queued buffers off the stopped source; they can't be deleted while they are
        // queued.
        alSourcei(m_source, AL_BUFFER, 0);
        alDeleteBuffers(Pieces, m_buffers);
    }
    void SetPaused(bool paused) override {
        {
            // Only notes the wish; the thread itself pauses or plays the source, as soon as it
            // wakes.
            std::lock_guard guard(m_lock);
            m_paused = paused;
        }
        m_changed.notify_all();
    }

private:
    static constexpr int Pieces = 4;
    static constexpr float PieceLength = 0.5f;

    void Stream(const std::stop_token& stop, float from) {
        SoundDecoder decoder(m_clip->File());
        if (from > 0) decoder.Seek(from);
        alGenBuffers(Pieces, m_buffers);
        std::vector<ALuint> free(m_buffers, m_buffers + Pieces);
        bool more = true;
        while (!stop.stop_requested() && Exists()) {
            ALint played = 0;
            alGetSourcei(m_source, AL_BUFFERS_PROCESSED, &played);
            // The buffer that was heard comes back: its id is written straight into the new entry
            // of the free list.
            for (; played > 0; --played) alSourceUnqueueBuffers(m_source, 1, &free.emplace_back());
            bool filled = false;
            while (more && !free.empty()) {
                const std::vector<int16_t> samples = NextPiece(decoder, more);
                if (samples.empty()) break;
                Fill(free.back(), decoder, samples);
                alSourceQueueBuffers(m_source, 1, &free.back());
                free.pop_back();
                filled = true;
            }
            // All buffers are free even after filling, so nothing is queued and nothing is left to
            // decode: the sound has ended.
            if (free.size() == Pieces) return;

            std::unique_lock guard(m_lock);
            ALint state = 0;
            alGetSourcei(m_source, AL_SOURCE_STATE, &state);
            // On the first round the source is still in AL_INITIAL, so the lines below also start
            // the sound, unless it was paused before that.
            if (m_paused && state == AL_PLAYING) alSourcePause(m_source);
            // A source stops at its end, or when decoding was too slow: then there is something new for it.
            if (!m_paused && state != AL_PLAYING && (state != AL_STOPPED || filled)) alSourcePlay(m_source);
            // Wakes at once for a stop or a change of m_paused, otherwise every 100 ms to refill.
            // Four pieces of 0.5 s hold about 2 s at pitch 1, far more than one wait.
            m_changed.wait_for(guard, stop, std::chrono::milliseconds(100),
                               [&, was = m_paused] { return m_paused != was; });
        }
    }

    std::vector<int16_t> NextPiece(SoundDecoder& decoder, bool& more) const {
        std::vector<int16_t> samples;
        // Counted over all channels: 0.5 s of stereo at 44100 is 22050 * 2 = 44100 values. A piece
        // may turn out longer, since whole frames are added.
        const size_t enough = static_cast<size_t>(PieceLength * decoder.Rate()) * decoder.Channels();
        // A loop winds back in the middle of a piece, so its end and its beginning are queued
        // without a gap. If nothing could be read since the last winding, the piece ends there;
        // otherwise a clip that gives no samples would keep this loop running forever.
        for (bool wound = false; more && samples.size() < enough;) {
            if (decoder.Read(samples)) {
                wound = false;
            } else if (m_loop && !wound) {
                decoder.Seek(0);
                wound = true;
            } else {
                more = false;
            }
        }
        return samples;
    }

    bool m_loop = false;
    ALuint m_buffers[Pieces] = {};
    std::mutex m_lock;
    std::condition_variable_any m_changed;
    bool m_paused = false;
    std::jthread m_thread;
};
}

OpenAlDevice::OpenAlDevice(ALCdevice* device, const int* settings)
    : m_device(device), m_context(alcCreateContext(device, settings)) {
    // The calls to OpenAL above work on the current context, and Exists compares with it.
    alcMakeContextCurrent(m_context);
}

OpenAlDevice::~OpenAlDevice() {
    // From here on Exists is false for the voices that remain. A context must also not be current
    // when it is destroyed.
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(m_context);
    alcCloseDevice(m_device);
}

std::unique_ptr<AudioVoice> OpenAlDevice::Play(std::shared_ptr<AudioClip> clip, float from, bool loop,
                                               const AudioTone& tone) {
    // The tone is set before the start, so that the first moment is heard right. A voice without a
    // source, or one whose start fails, counts as no voice.
    const auto start = [&](auto voice) -> std::unique_ptr<AudioVoice> {
        if (!voice->Exists()) return nullptr;
        voice->Change(tone);
        if (!Guard(clip->Name(), [&] { voice->Start(from, loop); })) return nullptr;
        return voice;
    };
    if (clip->Length() <= LongestUnpacked) return start(std::make_unique<ShortVoice>(clip));
    return start(std::make_unique<LongVoice>(clip));
}

// Halts the device as a whole, so each voice keeps its own paused or playing state.
void OpenAlDevice::SetSuspended(bool suspended) { (suspended ? alcDevicePauseSOFT : alcDeviceResumeSOFT)(m_device); }

std::unique_ptr<AudioDevice> AudioDevice::OpenLoudspeakers() {
    const Terminal::Silence silence;
    if (ALCdevice* device = alcOpenDevice(nullptr)) return std::make_unique<OpenAlDevice>(device);
    Log::Info("This machine has no loudspeakers; the game stays silent.");
    return nullptr;
}
