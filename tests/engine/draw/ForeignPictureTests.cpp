/*
 * Gives ReadForeignPicture small JPEG files made by hand or with the TurboJPEG library. Two
 * damaged ones must yield no picture, while one that lacks only its end must still be read. The
 * second argument bounds the side: the same 8 x 8 picture is read with 8 and refused with 7.
 */
#include "engine/draw/ForeignPicture.h"

#include <gtest/gtest.h>
#include <turbojpeg.h>

namespace {

using namespace engine;

TEST(ForeignPicture, ATableOfTooManyCodesHarmsNobody) {
    using namespace std::string_literals;
    const auto segment = [](char kind, const std::string& content) {
        // The stored size counts its own two bytes and is written high byte first.
        const size_t size = content.size() + 2;
        return std::string{'\xff', kind, static_cast<char>(size >> 8), static_cast<char>(size)} + content;
    };
    // Six counts of 250 announce the 1500 codes that follow, where a JPEG table has room for 256.
    const std::string file =
        "\xff\xd8" + segment('\xdb', '\0' + std::string(64, '\1')) + segment('\xc0', "\x08\0\x08\0\x08\1\1\x11\0"s) +
        segment('\xc4', std::string(11, '\0') + std::string(6, '\xfa') + std::string(1500, '\x7f')) +
        segment('\xc4', "\x10\1"s + std::string(16, '\0')) + segment('\xda', "\1\1\0\0\x3f\0"s) + std::string(8, '\0') +
        "\xff\xd9";
    EXPECT_FALSE(ReadForeignPicture(file, 8));
}

TEST(ForeignPicture, AJpegThatIsDamagedAndThenCannotBeReadIsNoClearPicture) {
    // The length is given because the bytes hold zeros.
    constexpr std::string_view File(  // a byte too many, and no table for its colours
        "\xff\xd8\xff\xc0\0\x0b\x08\0\x08\0\x08\1\1\x11\0\0\xff\xda\0\x08\1\1\0\0\x3f\0\xff\xd9", 28);
    EXPECT_FALSE(ReadForeignPicture(File, 8));
}

TEST(ForeignPicture, ShowsAJpegThatIsMadeForPrintersAndHasLostItsEnd) {
    constexpr int Side = 8;
    std::vector<uint8_t> inks;  // as the light that each lets through
    for (int i = 0; i < Side * Side; ++i) inks.insert(inks.end(), {255, 128, 0, 128});
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    const tjhandle writer = tjInitCompress();
    tjCompress2(writer, inks.data(), Side, 0, Side, TJPF_CMYK, &bytes, &size, TJSAMP_444, 100, 0);
    // Leaves out the two bytes of the end marker.
    const std::string file(reinterpret_cast<const char*>(bytes), size - 2);
    tjFree(bytes);
    tjDestroy(writer);
    const auto image = ReadForeignPicture(file, Side);
    ASSERT_TRUE(image);
    const Color color = image->At(4, 4);
    // Each ink is multiplied by the fourth: 255, 128 and 0 times 128 / 255 give about 0.5, 0.25
    // and 0.
    EXPECT_NEAR(color.r, 0.5f, 0.02f);
    EXPECT_NEAR(color.g, 0.25f, 0.02f);
    EXPECT_NEAR(color.b, 0, 0.02f);
    EXPECT_EQ(color.a, 1);
    EXPECT_FALSE(ReadForeignPicture(file, Side - 1));
}

}  // namespace
