/*
 * Draws simple faces out of ellipses, without any picture files. DrawFace gets a mix of colours
 * for the number from LooksOf, asks ColorAt for the colour at several points in each pixel and
 * averages them into an image, which Face then writes as PNG or JPEG. The same number and side
 * give the same picture each time.
 */
#include "server/Portraits.h"

#include <stb/stb_image_write.h>

#include <cmath>

namespace devserver {

namespace {

using engine::Color, engine::Vec2;

struct Looks {
    Color wall, skin, hair, clothes;
    bool hasLongHair;
};

Looks LooksOf(size_t number) {
    static const Color Walls[] = {{0.56f, 0.90f, 0.90f, 1},
                                  {1, 0.90f, 0.70f, 1},
                                  {0.80f, 0.85f, 1, 1},
                                  {0.85f, 0.95f, 0.72f, 1}},
                       Skins[] = {{1, 0.85f, 0.72f, 1}, {0.72f, 0.48f, 0.32f, 1}, {0.93f, 0.72f, 0.55f, 1}},
                       Hairs[] = {{0.36f, 0.20f, 0.10f, 1},
                                  {0.85f, 0.55f, 0.15f, 1},
                                  {0.15f, 0.14f, 0.20f, 1},
                                  {0.75f, 0.75f, 0.78f, 1},
                                  {0.60f, 0.20f, 0.12f, 1}},
                       Clothes[] = {{0.17f, 0.28f, 0.47f, 1}, {0.85f, 0.35f, 0.30f, 1}, {0.09f, 0.62f, 0.60f, 1}};
    // The mix repeats after 60 numbers, since 4 walls, 3 skins and 5 hairs have no common factor.
    // Number 7 gets wall 3, skin 1, hair 2, clothes 7 / 2 % 3 = 0 and short hair.
    return {Walls[number % std::size(Walls)], Skins[number % std::size(Skins)], Hairs[number % std::size(Hairs)],
            Clothes[number / 2 % std::size(Clothes)], number % 2 == 0};
}

bool IsInside(Vec2 at, Vec2 middle, Vec2 radius) {
    const float x = (at.x - middle.x) / radius.x, y = (at.y - middle.y) / radius.y;
    return x * x + y * y < 1;
}

// From -1 to 1 both ways, down and to the right.
Color ColorAt(Vec2 at, const Looks& looks) {
    // The tests below go from front to back, and the first that fits wins, so their order matters.
    // With x mirrored, one ellipse makes both eyes.
    const Vec2 mirrored{std::abs(at.x), at.y};
    const float smile = std::hypot(at.x, at.y - 0.16f);
    if (IsInside(mirrored, {0.18f, 0.06f}, {0.05f, 0.07f})) return {0.2f, 0.13f, 0.1f, 1};
    // The mouth is the lower part of a ring around (0, 0.16).
    if (smile > 0.19f && smile < 0.24f && at.y > 0.26f) return {0.65f, 0.2f, 0.18f, 1};
    // The fringe ends in a slanting line: at y = -0.2 in the middle, but at -0.32 where x is 0.4.
    if (IsInside(at, {0, -0.04f}, {0.52f, 0.6f}) && at.y < -0.2f - 0.3f * at.x) return looks.hair;
    if (IsInside(at, {0, 0.06f}, {0.46f, 0.55f})) return looks.skin;
    if (IsInside(at, {0, 1.15f}, {0.8f, 0.52f})) return looks.clothes;
    if (looks.hasLongHair && IsInside(at, {0, 0.15f}, {0.62f, 0.82f})) return looks.hair;
    return looks.wall;
}

}  // namespace

Face DrawFace(size_t number, int side) {
    constexpr int Points = 3;  // a pixel has so many by so many
    const Looks looks = LooksOf(number);
    engine::Image image{side, side, {}};
    const auto place = [side](int pixel, int point) {
        // The middle of a point, from -1 to 1: with a side of 50, pixel 0 and point 0 give (0 +
        // 0.5 / 3) * 2 / 50 - 1, about -0.993.
        return (static_cast<float>(pixel) + (static_cast<float>(point) + 0.5f) / Points) * 2 /
                   static_cast<float>(side) -
               1;
    };
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            float red = 0, green = 0, blue = 0;
            for (int point = 0; point < Points * Points; ++point) {
                const Color color = ColorAt({place(x, point % Points), place(y, point / Points)}, looks);
                red += color.r, green += color.g, blue += color.b;
            }
            // Nine points of at most 1 add up to 9, and 9 * 255 / 9 = 255 just fits into a byte.
            for (const float sum : {red, green, blue})
                image.pixels.push_back(static_cast<uint8_t>(sum * 255 / (Points * Points)));
            image.pixels.push_back(255);
        }
    return {std::move(image)};
}

std::string Face::Jpeg() const {
    constexpr int Quality = 90, Channels = 4;
    std::string file;
    // The library hands the file over in pieces. The lambda captures nothing, as it has to become
    // a plain function pointer; the string comes in as `to`.
    const auto append = [](void* to, void* bytes, int count) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(bytes), static_cast<size_t>(count));
    };
    stbi_write_jpg_to_func(append, &file, image.width, image.height, Channels, image.pixels.data(), Quality);
    return file;
}

std::string TinyGif() {
    // The D starts a literal of its own, because "\x01D" would be read as a single escape. The
    // bytes contain zeros, so the length is given, less the closing zero of the literal.
    static constexpr char Bytes[] =
        "GIF89a\x01\0\x01\0\x80\0\0\0\0\0\xff\xff\xff!\xf9\x04\x01\0\0\0\0,\0\0\0\0\x01\0\x01\0\0\x02\x01"
        "D\0;";
    return {Bytes, sizeof(Bytes) - 1};
}

}  // namespace devserver
