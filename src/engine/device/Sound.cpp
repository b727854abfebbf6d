#include "engine/device/Sound.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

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
    : volume(startVolume), _decoder(std::make_unique<Decoder>(std::move(clip), pitch, loop)) {}
Voice::~Voice() = default;

bool Voice::Mix(float* stereo, int frames) {
    Decoder& d = *_decoder;
    float loud = volume;
    for (; frames > 0 && !stopped; --frames, stereo += 2) {
        for (; d.fraction >= 1; d.fraction -= 1) {
            d.current = d.next;
            if (!d.Next(d.next)) return false;
        }
        auto fraction = static_cast<float>(d.fraction);
        stereo[0] += loud * (d.current.left + (d.next.left - d.current.left) * fraction);
        stereo[1] += loud * (d.current.right + (d.next.right - d.current.right) * fraction);
        d.fraction += d.step;
    }
    return !stopped;
}

Speakers::Speakers(bool silent) {
    if (silent) return;
    SDL_AudioSpec spec{};
    spec.freq = Rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = 1024;
    spec.userdata = this;
    spec.callback = [](void* self, Uint8* bytes, int size) {
        std::memset(bytes, 0, static_cast<size_t>(size));
        static_cast<Speakers*>(self)->Mix(reinterpret_cast<float*>(bytes), size / static_cast<int>(2 * sizeof(float)));
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) _card = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (_card == 0)
        logs::Info("No sound: {}", SDL_GetError());
    else
        SDL_PauseAudioDevice(_card, 0);
}

Speakers::~Speakers() {
    if (_card != 0) SDL_CloseAudioDevice(_card);
}

void Speakers::Play(std::shared_ptr<Voice> voice) {
    if (_card == 0) return;
    std::lock_guard lock(_lock);
    _voices.push_back(std::move(voice));
}

void Speakers::Mix(float* stereo, int frames) {
    std::lock_guard lock(_lock);
    std::erase_if(_voices, [&](auto& voice) { return !voice->Mix(stereo, frames); });
    const float loudest = isMuted ? 0 : 1;
    for (int i = 0; i < frames * 2; ++i) stereo[i] = std::clamp(stereo[i], -loudest, loudest);
}

}  // namespace engine
