/*
 * Keeps count of the bytes that textures take on the card and decides which pictures have their
 * pixels there. A picture's file is read on a thread of its own, and Show uploads the result when
 * the picture is drawn, after MakeRoomFor has dropped those unseen for longest. Painted textures
 * can't be read again from a file, so their pixels are copied back once painting pauses, and
 * LosePixels uploads that copy. The frame number that BeginFrame raises tells how recently a
 * picture was seen.
 */
#include "engine/draw/TextureMemory.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <chrono>
#include <future>

#include "base/Log.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Window.h"

namespace engine {

struct TextureMemory::File {
    std::function<Image()> read;
    unsigned name = 0;    // for the graphics library; 0 while its pixels aren't there
    unsigned seenIn = 0;  // the number of the last frame that has shown it
    std::future<PictureSizes> reading = {};

    void BeginToRead() {
        // A reading under way or not yet fetched is kept. After get() the future is no longer
        // valid, so a picture that was let go can be read again.
        if (!reading.valid()) reading = std::async(std::launch::async, [read = read] { return ForTheCard(read()); });
    }
};

TextureMemory::TextureMemory() = default;
TextureMemory::~TextureMemory() = default;

TextureMemory& TextureMemory::Instance() {
    static TextureMemory memory;
    return memory;
}

// Add and Remove must reckon alike, or the sum drifts. A texture of 512 by 512 counts 1,398,101
// bytes.
static size_t BytesOf(const Texture& texture) { return size_t(texture.Width()) * size_t(texture.Height()) * 4 * 4 / 3; }

void TextureMemory::Open() {
    // The old names went with the earlier window's context, so they are dropped without a call to
    // delete them.
    for (auto& [texture, file] : _files) file->name = 0;
    _paintings.clear();
    _bytes = _most = 0;
}

void TextureMemory::Add(const Texture& texture) {
    _bytes += BytesOf(texture);
    _most = std::max(_most, _bytes);
}

void TextureMemory::Remove(const Texture& texture) { _bytes -= BytesOf(texture); }

// ---- Those of pictures

void TextureMemory::ReadWhenSeen(const Texture& texture, std::string_view file, std::shared_ptr<const void> owner) {
    // The lambda holds the owner, so the bytes behind the view outlive a reading on the other
    // thread.
    ReadWhenSeen(texture, [file, owner = std::move(owner)] { return Image::Read(file); });
}

void TextureMemory::ReadWhenSeen(const Texture& texture, std::function<Image()> read) {
    _files[&texture] = std::make_unique<File>(File{std::move(read)});
}

bool TextureMemory::Prepare(const Texture& texture) {
    File& file = *_files.at(&texture);
    if (file.name == 0) {
        file.BeginToRead();
        // Waiting zero seconds only asks. Once it is ready, the get() in Fill doesn't hold up the
        // frame.
        if (file.reading.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    }
    Show(texture);
    return true;
}

unsigned TextureMemory::Find(const Texture& texture) const {
    const auto found = _files.find(&texture);
    return found == _files.end() ? 0 : found->second->name;
}

unsigned TextureMemory::Show(const Texture& texture) {
    const auto found = _files.find(&texture);
    if (found == _files.end()) return 0;
    File& file = *found->second;
    if (file.name == 0) Fill(texture, file);
    file.seenIn = _frame;
    return file.name;
}

void TextureMemory::Fill(const Texture& texture, File& file) {
    MakeRoomFor(BytesOf(texture));
    file.BeginToRead();
    try {
        // get() waits if need be, and throws here what the reading threw.
        file.name = MakeTexture(file.reading.get());
    } catch (const std::runtime_error& damaged) {
        logs::Exception(damaged);
        const size_t pixels = size_t(texture.Width()) * size_t(texture.Height());
        // A clear picture of the same size gives a name other than 0, so the damaged file isn't
        // read again at each Show.
        file.name = MakeTexture({{texture.Width(), texture.Height(), std::vector<uint8_t>(pixels * 4)}});
    }
    Add(texture);
}

// What the last frame has shown stays: the next one will show it, too.
void TextureMemory::MakeRoomFor(size_t coming) {
    while (_bytes + coming > room) {
        const Texture* oldest = nullptr;
        // In frame 10 this starts at 9: pictures seen in 9 or 10 stay, and of two seen in 7 and 8,
        // the one from 7 goes first.
        unsigned seenIn = _frame - 1;
        for (auto& [texture, file] : _files)
            if (file->name != 0 && file->seenIn < seenIn) {
                oldest = texture;
                seenIn = file->seenIn;
            }
        // Nothing more can go, so the sum may exceed the room.
        if (!oldest) return;
        LetGo(*oldest);
    }
}

void TextureMemory::LetGo(const Texture& texture) {
    unsigned& name = _files.at(&texture)->name;
    // Without this the bytes would be subtracted twice.
    if (name == 0) return;
    glDeleteTextures(1, &name);
    name = 0;
    Remove(texture);
}

void TextureMemory::Forget(const Texture& texture) {
    _paintings.erase(&texture);
    if (!_files.contains(&texture)) return;
    if (Window::Instance()) LetGo(texture);
    // This waits for a reading that still runs, as the future comes from std::async.
    _files.erase(&texture);
}

// ---- Those that are painted

void TextureMemory::AddPainting(const Texture& texture) {
    Add(texture);
    _paintings[&texture] = {};
}

// It is copied once all stands still: that holds up a frame. What is painted anew all the time, or goes soon, isn't.
void TextureMemory::IsPainted(const Texture& texture) {
    constexpr int Frames = 30;
    const auto found = _paintings.find(&texture);
    if (found != _paintings.end()) found->second.frames = Frames;
}

void TextureMemory::KeepPaintings() {
    for (auto& [texture, painting] : _paintings) {
        // From 30, 29 calls only count down and the thirtieth copies. Painting in between starts
        // the count anew.
        if (painting.frames == 0 || --painting.frames > 0) continue;
        painting.rows.resize(size_t(texture->_width) * size_t(texture->_height) * 4);
        glBindFramebuffer(GL_FRAMEBUFFER, texture->Frame());
        glReadPixels(0, 0, texture->_width, texture->_height, GL_RGBA, GL_UNSIGNED_BYTE, painting.rows.data());
    }
}

void TextureMemory::LosePixels() {
    for (auto& [texture, file] : _files) {
        if (file->name != 0 && file->seenIn == _frame) file->BeginToRead();  // all at once: the next frame wants them
        LetGo(*texture);
    }
    glActiveTexture(GL_TEXTURE0);
    for (auto& [texture, painting] : _paintings) {
        // A painting that was never copied gets zeros here, which is clear; an existing copy keeps
        // its pixels.
        painting.rows.resize(size_t(texture->_width) * size_t(texture->_height) * 4);
        glBindTexture(GL_TEXTURE_2D, texture->_name);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, texture->_width, texture->_height, GL_RGBA, GL_UNSIGNED_BYTE,
                        painting.rows.data());
    }
}

}  // namespace engine
