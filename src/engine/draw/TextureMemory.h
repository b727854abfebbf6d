#pragma once
#include <functional>
#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

// What textures take on the graphics card. Those of pictures have their pixels there only while they are seen: they are
// read when they are drawn, and once all textures take more than `room`, those that nobody has drawn for longest give
// theirs up until they are drawn again. Of those that are painted there is a copy, since the card may lose them.
class TextureMemory {
public:
    static TextureMemory& Instance();
    ~TextureMemory();

    size_t room = size_t(80) << 20;
    // What all textures take, each reckoned with smaller copies of itself: a third more than its pixels.
    size_t Bytes() const { return _bytes; }
    size_t Most() const { return _most; }  // the most that they have taken since the window was opened

    // For a texture that was made of Image::ReadHead. The file is there as long as `owner`.
    void ReadWhenSeen(const Texture& texture, std::string_view file, std::shared_ptr<const void> owner);
    // Reads the texture's file beside the frames, so that none waits for it. To be called in each frame until it gives
    // true.
    bool Prepare(const Texture& texture);

private:
    friend class Painter;
    friend class Texture;
    friend class Window;
    struct File;
    struct Painting {
        int frames = 0;             // how many more have to go by until it is copied; 0: it is
        std::vector<uint8_t> rows;  // the copy, as the card has it; none: it is clear
    };

    TextureMemory();
    void Open();  // called by a new window, which has no textures yet
    void BeginFrame() { ++_frame; }
    void ReadWhenSeen(const Texture& texture, std::function<Image()> read);
    void AddPainting(const Texture& texture);  // which is clear
    void IsPainted(const Texture& texture);
    void KeepPaintings();  // called in each frame
    void LosePixels();     // called when the card has lost them: each texture gets its own again
    void Add(const Texture& texture);
    void Remove(const Texture& texture);
    void Forget(const Texture& texture);  // called by a texture that is deleted
    // The graphics library's name of a file's texture; 0 if it isn't there.
    unsigned Find(const Texture& texture) const;
    unsigned Show(const Texture& texture);  // the same, but reads the file if the texture isn't there
    void Fill(const Texture& texture, File& file);
    void MakeRoomFor(size_t coming);
    void LetGo(const Texture& texture);  // frees the texture's pixels on the card

    std::unordered_map<const Texture*, std::unique_ptr<File>> _files;
    std::unordered_map<const Texture*, Painting> _paintings;
    size_t _bytes = 0, _most = 0;
    unsigned _frame = 1;
};

}  // namespace engine
