#pragma once
#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "base/InstanceOf.h"

namespace engine {

// A sound as it was shipped, an Ogg Vorbis file. It is decoded while it plays, so music costs no more memory than this.
class AudioClip {
public:
    AudioClip(std::string name, std::string file);  // throws std::runtime_error if the file is no Ogg Vorbis

    const std::string name;
    const std::string file;
    float Length() const { return _length; }  // the clip's length in seconds

private:
    float _length = 0;
};

// A clip being played. The card's thread runs it; the game may change what is atomic.
class Voice {
public:
    Voice(std::shared_ptr<const AudioClip> clip, float volume, float pitch, bool loop);
    ~Voice();
    Voice(const Voice&) = delete;

    std::atomic<float> volume;
    std::atomic<bool> stopped = false;

    bool Mix(float* stereo, int frames);  // adds this voice to the samples; false when the clip has ended

private:
    struct Decoder;
    std::unique_ptr<Decoder> _decoder;
};

// The sound card. Having none is no error.
class Speakers {
public:
    static constexpr int Rate = 44100;

    explicit Speakers(bool silent = false);
    ~Speakers();
    static Speakers* Instance() { return InstanceOf<Speakers>::Current(); }

    void Play(std::shared_ptr<Voice> voice);
    void Mix(float* stereo, int frames);  // makes the samples that the card asks for next
    std::atomic<bool> isMuted = false;    // what plays goes on unheard

private:
    InstanceOf<Speakers> _instance{this};
    std::mutex _lock;
    std::vector<std::shared_ptr<Voice>> _voices;
    unsigned _card = 0;
};

}  // namespace engine
