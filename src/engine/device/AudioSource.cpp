/*
 * Plays clips through the Speakers and keeps its own record of the current play. Play fills _play
 * before it looks for speakers, and IsPlaying and Time work from that record and the clock, not
 * from the voice.
 */
#include "engine/device/AudioSource.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/scene/Fields.h"

namespace engine {

void AudioSource::SetVolume(float volume) {
    _volume = volume;
    if (_voice) _voice->volume = volume;
}

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip) {
    if (clip != _clip) Stop();
    _clip = std::move(clip);
}

void AudioSource::Play() {
    Stop();
    if (!_clip || !IsRunning()) return;
    // Loop and pitch are copied, so changing them later doesn't alter what is said about this
    // play.
    _play = {true, _loop, Clock::Instance().RealTime(), _pitch};
    if (!Speakers::Instance()) return;
    _voice = std::make_shared<Voice>(_clip, _volume, _pitch, _loop);
    Speakers::Instance()->Play(_voice);
}

void AudioSource::Stop() {
    _play.on = false;
    // The flag reaches others who share the voice; dropping the pointer alone wouldn't tell them.
    if (_voice) _voice->stopped = true;
    _voice.reset();
}

void AudioSource::PlayOver(std::shared_ptr<const AudioClip> clip, float volume) const {
    if (clip && IsRunning() && Speakers::Instance())
        Speakers::Instance()->Play(std::make_shared<Voice>(std::move(clip), _volume * volume, _pitch, false));
}

double AudioSource::Played() const { return (Clock::Instance().RealTime() - _play.since) * _play.pitch; }

// _clip can't be null while _play.on is set: Play requires a clip, and SetClip stops before it
// changes it.
bool AudioSource::IsPlaying() const { return _play.on && (_play.loop || Played() < _clip->Length()); }

// A looping clip of 4 seconds stands at 1 after 9 seconds at pitch 1.
float AudioSource::Time() const { return IsPlaying() ? static_cast<float>(std::fmod(Played(), _clip->Length())) : 0; }

COMPONENT(AudioSource, Component, Optional(_clip), _volume, _pitch, _loop)

}  // namespace engine
