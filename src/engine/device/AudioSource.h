#pragma once
#include "engine/device/Sound.h"
#include "engine/scene/Component.h"

namespace engine {

// Plays one clip at a time. What it says about the clip follows the clock, so it is the same without a sound card.
class AudioSource : public Component {
public:
    float Volume() const { return _volume; }
    void SetVolume(float volume);
    // These three hold from the next Play on.
    const std::shared_ptr<const AudioClip>& Clip() const { return _clip; }
    void SetClip(std::shared_ptr<const AudioClip> clip);  // a clip that plays and isn't this one stops
    void SetLoop(bool loop) { _loop = loop; }
    void SetPitch(float pitch) { _pitch = pitch; }

    void Play();  // plays the clip from its beginning
    void Stop();
    // Plays another clip once to its end, beside the source's own.
    void PlayOver(std::shared_ptr<const AudioClip> clip, float volume) const;
    bool IsPlaying() const;
    float Time() const;  // how much of the clip has been played, in seconds; 0 when none plays

    void Fields(FieldList& list) override;

protected:
    void Disabled() override { Stop(); }

private:
    double Played() const;

    std::shared_ptr<const AudioClip> _clip;
    std::shared_ptr<Voice> _voice;
    float _volume = 1, _pitch = 1;
    bool _loop = false;
    struct {
        bool on = false, loop = false;
        double since = 0;
        float pitch = 1;
    } _play;
};

}  // namespace engine
