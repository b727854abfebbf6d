#pragma once
#include <memory>
#include <string>
#include <vector>

namespace engine {

// A typeface. Its letters are drawn from distance fields, so one small picture of each serves every size and outline.
class Font {
public:
    explicit Font(std::string file);  // the bytes of a TrueType or OpenType file; throws when they are neither
    ~Font();
    Font(const Font&) = delete;
    Font& operator=(const Font&) = delete;

    // Asked for the characters that this one lacks, in the order in which they were added.
    void AddFallback(std::shared_ptr<Font> font);

private:
    friend class Text;
    struct Face;
    std::unique_ptr<Face> _face;
    std::vector<std::shared_ptr<Font>> _fallbacks;
};

}  // namespace engine
