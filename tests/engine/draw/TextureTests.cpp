/*
 * Checks that pictures from files are read when first seen and make way for others when room is
 * short, and that textures of each origin look the same after the device sleeps. OfFile makes a
 * texture from the head of a file and registers the bytes with TextureMemory, which fills in the
 * pixels later. TextureMemory and Clock are shared by the whole program, so each test that changes
 * one of them puts it back at its end.
 */
#include "engine/draw/TextureMemory.h"

#include <GLES3/gl3.h>
#include <gtest/gtest.h>

#include "Places.h"
#include "base/File.h"
#include "engine/Clock.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Text.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"

namespace {

using namespace engine;

// The bytes are only a view, and they are read later than this call. They must outlive the
// texture's need for them, either through the owner or because the caller keeps them.
std::shared_ptr<Texture> OfFile(std::string_view bytes, std::shared_ptr<const void> owner = {}) {
    auto texture = std::make_shared<Texture>(Image::ReadHead(bytes));
    TextureMemory::Instance().ReadWhenSeen(*texture, bytes, std::move(owner));
    return texture;
}

std::shared_ptr<Texture> PictureOf(uint8_t red, uint8_t green, uint8_t blue) {
    Image image{64, 64, {}};
    for (int i = 0; i < 64 * 64; ++i) image.pixels.insert(image.pixels.end(), {red, green, blue, 255});
    // The file is passed as its own owner, so its bytes outlive this function and can be read
    // again after the pixels were dropped.
    auto file = std::make_shared<const std::string>(image.Png());
    return OfFile(*file, file);
}

TEST(TexturesOfFiles, GiveTheirRoomToThoseThatAreSeen) {
    // The product is taken before the division: 65536 / 3, which is 21845 in whole numbers.
    constexpr size_t Bytes = 64 * 64 * 4 * 4 / 3;
    Window window({.width = 16, .height = 16, .hidden = true});
    auto& memory = TextureMemory::Instance();
    // The room is two and a half pictures more than what is already held, so two fit and a third
    // does not. The former value is kept to be put back below.
    const size_t others = memory.Bytes(), room = std::exchange(memory.room, others + Bytes * 5 / 2);
    const auto red = PictureOf(255, 0, 0), green = PictureOf(0, 255, 0), blue = PictureOf(0, 0, 255);
    // Paints each texture as a column one pixel wide, reads row 8 back, and returns a letter for
    // each colour and the number of whole pictures now held.
    auto show = [&](std::vector<std::shared_ptr<Texture>> textures) {
        window.Paint([&](Painter& painter) {
            float x = 0;
            for (auto& texture : textures) painter.Picture(*MakeSprite(texture), {x++, 0, 1, 16});
        });
        std::string letters;
        const Image picture = window.Screenshot();
        for (size_t i = 0; i < textures.size(); ++i) {
            const Color color = picture.At(static_cast<int>(i), 8);
            letters += color.r == 1 ? 'r' : color.g == 1 ? 'g' : color.b == 1 ? 'b' : '?';
        }
        return letters + ' ' + std::to_string((memory.Bytes() - others) / Bytes);
    };
    EXPECT_EQ(show({}), " 0") << "nothing is read before it is seen";
    EXPECT_EQ(show({red}), "r 1");
    EXPECT_EQ(show({green}), "g 2");
    EXPECT_EQ(show({blue}), "b 2") << "the red one has gone";
    // Red is read anew from its file, and green, now the one unseen for longest, makes way.
    EXPECT_EQ(show({red, blue}), "rb 2");
    EXPECT_EQ(show({red, green, blue}), "rgb 3") << "what is seen in one frame stays, whatever it takes";
    EXPECT_EQ(memory.Most(), others + 3 * Bytes);
    memory.room = room;
}

TEST(TexturesOfFiles, AreReadBesideTheFramesOrClearWhenDamaged) {
    Window window({.width = 16, .height = 16, .hidden = true});
    // The picture is asked for again after each empty frame until it is ready, so the loop ends
    // only if the reading goes on beside the frames.
    const auto whole = PictureOf(255, 0, 0);
    while (!TextureMemory::Instance().Prepare(*whole)) window.Paint([](Painter&) {});
    EXPECT_EQ(whole->Pixel(1, 1), (Color{1, 0, 0, 1}));

    std::string file = Image{64, 64, std::vector<uint8_t>(64 * 64 * 4, 255)}.Png();
    // Half of the file still has its head, so the texture gets its size. Only the pixels fail, and
    // they are left clear.
    file.resize(file.size() / 2);
    EXPECT_EQ(OfFile(file)->Pixel(1, 1).a, 0);
    // Without a readable head there is not even a size, so this fails at once.
    EXPECT_THROW(OfFile("junk"), std::runtime_error);
}

// What a driver that keeps nothing during a sleep leaves of all textures and buffers.
void SpoilTheCard() {
    unsigned frame = 0;
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    // Scissors would limit the clearing below to a part of each texture, and discarding would stop
    // it altogether.
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_RASTERIZER_DISCARD);
    glClearColor(0.5f, 0, 0.5f, 0.5f);
    for (unsigned name = 1; name < 1000; ++name) {
        // Each existing texture has up to four of its levels overwritten. Those that cannot be
        // drawn to are passed over by the check of the framebuffer.
        for (int level = 0; glIsTexture(name) && level < 4; ++level) {
            glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, level);
            if (glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE) glClear(GL_COLOR_BUFFER_BIT);
        }
        if (!glIsBuffer(name)) continue;
        int size = 0;
        // This binding point belongs to no vertex array, so the buffers can be overwritten without
        // disturbing how they are used for drawing.
        glBindBuffer(GL_COPY_WRITE_BUFFER, name);
        glGetBufferParameteriv(GL_COPY_WRITE_BUFFER, GL_BUFFER_SIZE, &size);
        glBufferSubData(GL_COPY_WRITE_BUFFER, 0, size, std::string(static_cast<size_t>(size), 0).data());
    }
    glEnable(GL_SCISSOR_TEST);
    glDeleteFramebuffers(1, &frame);
}

TEST(Textures, LookTheSameAfterEachSleepOfTheDevice) {
    Clock& clock = Clock::Instance();
    clock.TakeInHand();
    Window window({.width = 64, .height = 16, .hidden = true});
    const auto ofFile = PictureOf(255, 0, 0);
    // One texture of each origin is compared: from a file, from pixels, never filled, and painted.
    // The letters of a font come on top.
    const Texture ofPixels(Image{1, 1, {0, 255, 0, 128}}), clear(1, 1);
    Texture painted(16, 16);
    painted.Paint([](Painter& painter) { painter.Box({0, 0, 8, 8}, {0, 0, 1, 0.5f}); });
    Text text;
    text.Set("A", {.font = std::make_shared<Font>(ReadFile(SourceDir() + "/content/fonts/Nunito-ExtraBold.ttf"))},
             {16, 16});
    Input input;
    const auto look = [&] {
        window.Poll(input);
        window.Paint([&](Painter& painter) {
            painter.Clear({1, 1, 1, 1});
            float x = 0;
            // Four columns of 12 and the text from 48 on share the width of 64.
            for (const Texture* texture :
                 std::initializer_list<const Texture*>{ofFile.get(), &ofPixels, &clear, &painted})
                painter.Picture(*texture, {0, 0, texture->Size().x, texture->Size().y}, {x++ * 12, 0, 12, 16});
            text.Draw(painter, {48, 0}, {0, 0, 0, 1}, {});
        });
        return window.Screenshot().pixels;
    };
    const auto before = look();
    for (int frame = 1; frame < 30; ++frame) look();
    for (int night = 0; night < 2; ++night) {
        SpoilTheCard();
        // The damage has to be visible first, or the equality after the sleep would prove nothing.
        // The second night shows that what was restored can be restored again.
        EXPECT_NE(look(), before);
        clock.Sleep(8 * 3600);
        EXPECT_EQ(look(), before);
        // Half opacity is stored in eight bits as 128 of 255. The colour comes back at full
        // strength, not multiplied by it.
        EXPECT_EQ(painted.Pixel(1, 1), (Color{0, 0, 1, 128 / 255.f}));
    }
    clock.FollowReal();
}

}  // namespace
