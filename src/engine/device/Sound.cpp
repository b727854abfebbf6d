#include "engine/device/Sound.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <condition_variable>
#include <cstring>
#include <stdexcept>
#include <thread>

#include "base/Log.h"

namespace engine {

// An Ogg Vorbis file in memory, opened for reading.
class OggFile {
public:
    explicit OggFile(const std::string& bytes) : _bytes(bytes) {
        ov_callbacks callbacks{Read, Seek, nullptr, Tell};
        if (ov_open_callbacks(this, &file, nullptr, 0, callbacks) != 0)
            throw std::runtime_error("not an Ogg Vorbis file");
    }
    ~OggFile() { ov_clear(&file); }
    OggFile(const OggFile&) = delete;

    OggVorbis_File file{};

private:
    static size_t Read(void* to, size_t size, size_t count, void* self) {
        auto& ogg = *static_cast<OggFile*>(self);
        size_t bytes = std::min(size * count, ogg._bytes.size() - ogg._at);
        std::memcpy(to, ogg._bytes.data() + ogg._at, bytes);
        ogg._at += bytes;
        return bytes / size;
    }
    static int Seek(void* self, ogg_int64_t offset, int whence) {
        auto& ogg = *static_cast<OggFile*>(self);
        size_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? ogg._at : ogg._bytes.size();
        auto at = static_cast<ogg_int64_t>(from) + offset;
        if (at < 0 || at > static_cast<ogg_int64_t>(ogg._bytes.size())) return -1;
        ogg._at = static_cast<size_t>(at);
        return 0;
    }
    static long Tell(void* self) { return static_cast<long>(static_cast<OggFile*>(self)->_at); }

    const std::string& _bytes;
    size_t _at = 0;
};

AudioClip::AudioClip(std::string clipName, std::string clipFile)
    : name(std::move(clipName)), file(std::move(clipFile)) {
    OggFile ogg(file);
    _length = static_cast<float>(ov_time_total(&ogg.file, -1));
}

struct Voice::Decoder {
    struct Frame {
        float left = 0, right = 0;
    };

    Decoder(std::shared_ptr<const AudioClip> played, float wantedPitch, bool looped)
        : clip(std::move(played)), ogg(clip->file), loop(looped), pitch(static_cast<double>(wantedPitch)) {
        TakeFormat();
    }

    bool Next(Frame& frame) {
        if (at == count && !Refill()) return false;
        frame = {block[0][at], block[channels > 1 ? 1 : 0][at]};
        ++at;
        return true;
    }
    bool Refill() {
        constexpr int BlockSize = 1024;
        int section = 0;
        at = 0;
        count = ov_read_float(&ogg.file, &block, BlockSize, &section);
        if (count <= 0 && loop && ov_pcm_seek(&ogg.file, 0) == 0)
            count = ov_read_float(&ogg.file, &block, BlockSize, &section);
        count = std::max(count, 0l);  // what is damaged ends here
        TakeFormat();
        return count > 0;
    }
    // A file may have several parts, one behind the other, and each has its own.
    void TakeFormat() {
        const vorbis_info* info = ov_info(&ogg.file, -1);
        channels = info->channels;
        step = pitch * static_cast<double>(info->rate) / Speakers::Rate;
    }

    std::shared_ptr<const AudioClip> clip;
    OggFile ogg;
    bool loop;
    double pitch;
    int channels = 0;
    double step = 1, fraction = 1;  // frames of the clip for each of the card; how far it is from `current` to `next`
    Frame current, next;
    float** block = nullptr;
    long at = 0, count = 0;
};

Voice::Voice(std::shared_ptr<const AudioClip> clip, float startVolume, float pitch, bool loop)
    : loops(loop),
      volume(startVolume),
      _decoder(std::make_unique<Decoder>(std::move(clip), pitch, loop)),
      _loud(startVolume),
      _aim(startVolume) {}
Voice::~Voice() = default;

bool Voice::Mix(float* stereo, int frames) {
    constexpr float Glide = 0.1f, End = 0.005f;  // seconds: music fades in steps of the former
    Decoder& d = *_decoder;
    const bool ends = stopped;
    if (const float aim = ends ? 0 : volume.load(); aim != _aim) {
        _aim = aim;
        _step = (aim - _loud) / (Speakers::Rate * (ends ? End : Glide));
    }
    for (; frames > 0 && !(ends && _loud == 0); --frames, stereo += 2) {
        for (; d.fraction >= 1; d.fraction -= 1) {
            d.current = d.next;
            if (!d.Next(d.next)) return false;
        }
        auto fraction = static_cast<float>(d.fraction);
        if (_loud != _aim) _loud = _step > 0 ? std::min(_loud + _step, _aim) : std::max(_loud + _step, _aim);
        stereo[0] += _loud * (d.current.left + (d.next.left - d.current.left) * fraction);
        stereo[1] += _loud * (d.current.right + (d.next.right - d.current.right) * fraction);
        d.fraction += d.step;
    }
    return !(ends && _loud == 0);
}

// Opens the card and closes it, in a thread of its own: with a sound server that hangs either takes minutes. The thread
// keeps this then, and the game ends without it.
struct Speakers::Card {
    explicit Card(Speakers* owner) : speakers(owner) {}

    void Serve();
    SDL_AudioDeviceID Open(const std::string& driver);

    std::mutex lock;
    std::condition_variable changed;
    Speakers* speakers;  // none when the game ends
    bool isWanted = false, isClosed = false;
    std::string trouble;  // why there is no sound, until the log has it
};

void Speakers::Card::Serve() {
    // SDL has one card for all, and a game that is made anew may begin before the last one's is closed.
    static std::mutex sdl;
    std::lock_guard alone(sdl);
    SDL_AudioDeviceID device = Open("");
    // Another driver would take the card from all other programs.
    const std::string driver = device != 0 ? SDL_GetCurrentAudioDriver() : "";
    std::unique_lock held(lock);
    while (speakers && !driver.empty()) {
        changed.wait(held, [this] { return isWanted || !speakers; });
        isWanted = false;
        held.unlock();
        if (SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) device = Open(driver);
        held.lock();
    }
    held.unlock();
    SDL_AudioQuit();
    held.lock();
    isClosed = true;
    changed.notify_all();
}

SDL_AudioDeviceID Speakers::Card::Open(const std::string& driver) {
    SDL_AudioSpec spec{};
    spec.freq = Rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = 1024;
    spec.userdata = this;
    spec.callback = [](void* self, Uint8* bytes, int size) {
        auto& card = *static_cast<Card*>(self);
        std::memset(bytes, 0, static_cast<size_t>(size));
        std::lock_guard held(card.lock);
        if (card.speakers)
            card.speakers->Mix(reinterpret_cast<float*>(bytes), size / static_cast<int>(2 * sizeof(float)));
    };
    SDL_AudioDeviceID device = 0;
    if (SDL_AudioInit(driver.empty() ? nullptr : driver.c_str()) == 0)
        device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (device != 0) SDL_PauseAudioDevice(device, 0);
    std::lock_guard held(lock);
    trouble = device == 0 ? SDL_GetError() : "";
    return device;
}

Speakers::Speakers(bool silent) {
    if (silent) return;
    _card = std::make_shared<Card>(this);
    std::thread([card = _card] { card->Serve(); }).detach();
}

Speakers::~Speakers() {
    if (!_card) return;
    std::unique_lock held(_card->lock);
    _card->speakers = nullptr;
    _card->changed.notify_all();
    _card->changed.wait_for(held, std::chrono::milliseconds(500), [this] { return _card->isClosed; });
}

void Speakers::Play(std::shared_ptr<Voice> voice) {
    if (!_card) return;
    {
        std::lock_guard held(_lock);
        // A card that hangs would play all at once when it goes on.
        if (std::chrono::steady_clock::now() - _cardAsked > std::chrono::seconds(1))
            std::erase_if(_voices, [](auto& waits) { return !waits->loops || waits->stopped; });
        _voices.push_back(std::move(voice));
    }
    std::unique_lock held(_card->lock);
    _card->isWanted = true;
    _card->changed.notify_all();
    const std::string trouble = std::exchange(_card->trouble, "");
    held.unlock();
    if (!trouble.empty()) logs::Info("No sound: {}", trouble);
}

void Speakers::Mix(float* stereo, int frames) {
    std::lock_guard held(_lock);
    _cardAsked = std::chrono::steady_clock::now();
    for (int i = 0; i < frames * 2; ++i) {
        if (_at == 0) MixBlock();
        stereo[i] = _block[_at];
        _at = (_at + 1) % _block.size();
    }
}

// What is too loud together gets softer as a whole, and slowly louder again. The gain glides along a block to what the
// next one needs, so that is made already.
void Speakers::MixBlock() {
    constexpr float Loudest = 0.95f, Recovery = 0.03f;
    _block = _next;
    _next.fill(0);
    std::erase_if(_voices, [this](auto& voice) { return !voice->Mix(_next.data(), _next.size() / 2); });
    float peak = Loudest;
    for (const float sample : _next) peak = std::max(peak, std::abs(sample));
    const float gain = isMuted ? 0 : Loudest / peak;
    const float end = std::min({_nextGain, gain, _gain + (1 - _gain) * Recovery});
    for (size_t i = 0; i < _block.size(); ++i)
        _block[i] *= _gain + (end - _gain) * static_cast<float>(i / 2) / static_cast<float>(_block.size() / 2);
    _gain = end;
    _nextGain = gain;
}

}  // namespace engine
