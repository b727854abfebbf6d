#pragma once
#include <array>
#include <atomic>
#include <chrono>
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

    const bool loops;
    std::atomic<float> volume;  // glides there: a step would tick
    std::atomic<bool> stopped = false;

    bool Mix(float* stereo, int frames);  // adds this voice to the samples; false when the clip has ended

private:
    struct Decoder;
    std::unique_ptr<Decoder> _decoder;
    float _loud, _aim, _step = 0;  // the volume now, the one it glides to, and how far with each frame
};

// The sound card. Having none is no error. One that is lost, as when its sound server starts anew, is opened again for
// the next voice.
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
    struct Card;
    using Block = std::array<float, 512>;  // stereo, 6 ms

    void MixBlock();

    InstanceOf<Speakers> _instance{this};
    std::mutex _lock;
    std::vector<std::shared_ptr<Voice>> _voices;
    std::chrono::steady_clock::time_point _cardAsked = std::chrono::steady_clock::now();
    Block _block{}, _next{};
    size_t _at = 0;  // what has been played of `_block`
    float _gain = 1, _nextGain = 1;
    std::shared_ptr<Card> _card;
};

}  // namespace engine
