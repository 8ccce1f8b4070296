#pragma once
#include "engine/object/Signal.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Image.h"
#include "engine/video/VideoClip.h"

class FilmStream;

/// Shows a film on a raw image, with its sound. It runs on real seconds, whatever the game's speed; pictures that come
/// too late are left out.
class VideoPlayer : public Component {
public:
    VideoPlayer();
    ~VideoPlayer() override;

    const std::shared_ptr<VideoClip>& Clip() const { return m_clip; }
    /// Ends the present film.
    void SetClip(std::shared_ptr<VideoClip> clip);
    /// The image that shows the film; that of the player's own object unless another is set.
    void SetTarget(Ref<RawImage> target);
    bool Loop() const { return m_loop; }
    void SetLoop(bool loop) { m_loop = loop; }

    /// Gets the first pictures ready, so that the film starts without delay.
    void Prepare();
    /// Plays from `Time` on.
    void Play();
    void Pause();
    /// Back to the beginning, without a picture.
    void Stop();
    /// True from the call of `Play` on to the end; a film that turns out to be broken ends there.
    bool IsPlaying() const { return m_playing; }

    /// Seconds into the film.
    float Time() const { return m_time; }
    void SetTime(float seconds);
    int Frame() const;
    void SetFrame(int frame);

    /// The film has come to its end, or a looping one to the end of a round.
    Signal<> Ended;

private:
    SETTINGS(VideoPlayer, m_clip, m_target, m_loop, m_autoplay)
    void OnEnable() override;
    void OnDisable() override { Stop(); }
    void OnFrame() override;
    void ShowPicture(std::shared_ptr<Texture> picture);

    std::shared_ptr<VideoClip> m_clip;
    Ref<RawImage> m_target;
    Ref<AudioSource> m_sound; // its own: the object may have others
    bool m_loop = false, m_autoplay = false, m_playing = false;
    float m_time = 0;
    std::unique_ptr<FilmStream> m_stream; // from the present time on
    std::shared_ptr<Texture> m_picture;
};
