/*
 * Collects quads in batches and sends them to the graphics card in few calls, without changing
 * what lies over what. Painter's methods turn pictures, boxes and letters into four corners each,
 * set the brush and call State::Add, which looks for a batch by the tiles that the quad touches.
 * Quads wait there until Flush, so whatever changes the clip, the frame or a texture in use has to
 * flush first. Space, transform and opacity are worked into the corners at once and need no flush.
 * Masks and Into turn the target elsewhere and bring it back.
 */
#include "engine/draw/Painter.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstddef>
#include <functional>
#include <stdexcept>

#include "engine/draw/Graphics.h"
#include "engine/draw/Programs.h"
#include "engine/draw/TextureMemory.h"
#include "engine/scene/DataAsset.h"

namespace engine {
namespace painting {

// Places are already in the card's -1 to 1, and u and v in parts of the texture, so quads with
// different transforms can share a batch. The constructor of State describes this layout to the
// card.
struct Vertex {
    float x, y, u, v;
    std::array<uint8_t, 4> color;    // premultiplied
    std::array<uint8_t, 4> numbers;  // what the program wants to know: see each
};

// A clipping rectangle in pixels.
struct Clip {
    // Right and top are the first pixels outside; a clip with right <= left or top <= bottom is
    // empty.
    int left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Clip&) const = default;
};

}  // namespace painting

using namespace painting;

namespace {

// Rounds to the nearest: 0.5 becomes 128. What lies outside 0 to 1 is cut off.
uint8_t ToByte(float value) {
    return static_cast<uint8_t>(std::clamp(value, 0.f, 1.f) * 255 + 0.5f);  // NOLINT(bugprone-incorrect-roundings)
}

// Rectangles that don't meet give a reversed one: 0 to 10 and 20 to 30 make left 20, right 10.
// Flush and Clear take that as empty, and further overlaps can't open it again.
Clip Overlap(const Clip& a, const Clip& b) {
    return {std::max(a.left, b.left), std::max(a.bottom, b.bottom), std::min(a.right, b.right), std::min(a.top, b.top)};
}

// Maps the space's edges to -1 and 1: with x 100 and width 200, 100 goes to 1 - 2 = -1 and 300 to
// 3 - 2 = 1. Neither side of the space may be 0.
Affine ToClip(const Rect& space) {
    return {2 / space.width, 0, 0, 2 / space.height, -2 * space.x / space.width - 1, -2 * space.y / space.height - 1};
}

// The part of the screen that a quad touches, in 64 x 64 tiles: a bit for each column.
class Tiles {
public:
    // Takes the upright rectangle around the quad. For a slanted quad that is more than it covers,
    // which can cost a call but never the right order.
    explicit Tiles(const std::array<Vertex, 4>& quad) {
        auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
        auto [bottom, top] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
        // One bit for each column from left to right, both included: columns 1 to 3 are the lowest
        // four bits without the lowest, 1110.
        _columns = (~uint64_t(0) >> (63 - Tile(right))) & (~uint64_t(0) << Tile(left));
        _first = Tile(bottom);
        _last = Tile(top);
        _onScreen = left < 1 && right > -1 && bottom < 1 && top > -1;
    }
    bool OnScreen() const { return _onScreen; }
    bool Touch(const std::array<uint64_t, 64>& covered) const {
        for (size_t row = _first; row <= _last; ++row)
            if ((covered[row] & _columns) != 0) return true;
        return false;
    }
    void Mark(std::array<uint64_t, 64>& covered) const {
        for (size_t row = _first; row <= _last; ++row) covered[row] |= _columns;
    }

private:
    // A place may be no number at all: fmax and fmin take the other one then.
    static size_t Tile(float clip) { return static_cast<size_t>(std::fmin(std::fmax((clip + 1) * 32, 0.f), 63.f)); }
    uint64_t _columns;
    size_t _first, _last;
    bool _onScreen;
};

}  // namespace

struct Painter::State {
    // Four corners each make 32768 vertices, whose numbers still fit the 16 bits of an index.
    static constexpr size_t MaxQuads = 8192;  // of one call

    // What is painted on.
    struct Target {
        unsigned frame = 0;
        int width = 0, height = 0;
        Clip clip;
        Rect space;
        Affine view, transform, toClip;  // toClip: from what is given to the graphics card's -1 to 1
        float opacity = 1;
        // Painter::PopMask goes no lower than this, so what paints inside Into can't take away
        // masks from outside.
        size_t masksBelow = 0;  // of what was interrupted to paint this
        // If false, Aim has the card discard what is drawn: the calls are made, but no pixel
        // changes.
        bool hasPixels = true;
    };
    // Rectangles that lie straight are clips. Any other mask takes what it holds into a layer of its own.
    struct Mask {
        Clip clipBefore;
        // Null for a plain clip. The texture belongs to `layers`, which keeps it while it is
        // marked as used.
        Texture* layer = nullptr;
        unsigned frameBefore = 0, texture = 0;
        // Worked out when the mask is pushed, so a transform set later doesn't move the mask.
        std::array<Vertex, 4> quad{};
    };
    // Layers are kept from one mask to the next; masks inside each other need one each, hence the
    // mark.
    struct Layer {
        std::unique_ptr<Texture> texture;
        bool used = false;
    };

    // Until Into sets a frame the clip is empty, and Flush drops whatever was added.
    Target target;
    std::vector<Mask> masks;
    std::vector<Layer> layers;

    // What the next quads are drawn with.
    struct Brush {
        Program program = PictureProgram;
        // The layer is the second texture, which only masks need; 0 for all else.
        unsigned texture = 0, layer = 0;
        bool operator==(const Brush&) const = default;
    };
    // Quads that go to the graphics card in one call.
    struct Batch {
        Brush brush;
        std::vector<Vertex> vertices;
        std::array<uint64_t, 64> covered{};  // which of 64 x 64 tiles they touch
        // Vertices come in fours, so a batch below the limit has room for a whole quad.
        bool CanTake(const Brush& with) const { return brush == with && vertices.size() < MaxQuads * 4; }
    };
    Brush brush;
    std::vector<Batch> batches;  // the first `open` of them, in the order of drawing; the others keep their memory
    size_t open = 0;
    int calls = 0;

    // Of what is to be seen, for the graphics library.
    static unsigned NameOf(const Texture& texture) {
        return texture._name != 0 ? texture._name : TextureMemory::Instance().Show(texture);
    }

    unsigned array = 0, vertexBuffer = 0, indexBuffer = 0;
    // Each is made when Draw first needs it; 0 until then.
    std::array<unsigned, ProgramCount> programs{};
    Sprite white;  // one pixel

    State();
    ~State();
    Batch& BatchAt(const Tiles& tiles);
    Batch* WaitingBatch();
    void Draw(const Batch& batch);
    void Aim() const;
    void Flush();
    void Clear(Color color);
    void PopMask();
    Vertex Corner(Vec2 place, Vec2 at) const;
    std::array<Vertex, 4> Quad(const Rect& place, const Rect& part, Vec2 pictureSize, float slant = 0) const;
    void Add(std::array<Vertex, 4> quad, std::array<uint8_t, 4> color, std::array<uint8_t, 4> numbers);
    std::array<uint8_t, 4> Premultiplied(Color color, bool glow) const;
    Texture& TakeLayer();
    const Sprite& White();
    Clip Pixels(const std::array<Vertex, 4>& quad) const;
};

Painter::State::State() {
    std::vector<uint16_t> indices;
    indices.reserve(MaxQuads * 6);
    // Corners come as bottom left, bottom right, top left, top right; 0 1 2 and 2 1 3 are the two
    // triangles. Since this is the same for all quads, the indices are written once.
    for (size_t i = 0; i < MaxQuads * 4; i += 4)
        for (size_t corner : {0, 1, 2, 2, 1, 3}) indices.push_back(static_cast<uint16_t>(i + corner));
    glGenVertexArrays(1, &array);
    glBindVertexArray(array);
    glGenBuffers(1, &indexBuffer);
    // The vertex array remembers this binding, so it has to be bound before.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
    glGenBuffers(1, &vertexBuffer);
    // Stays bound: Draw fills whichever buffer is bound here.
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    auto attribute = [](unsigned index, unsigned kind, size_t offset) {
        glEnableVertexAttribArray(index);
        auto* place = reinterpret_cast<void*>(offset);  // NOLINT(performance-no-int-to-ptr): an offset by now
        // Bytes reach the program as 0 to 1, floats as they are.
        glVertexAttribPointer(index, 4, kind, kind != GL_FLOAT, sizeof(Vertex), place);
    };
    attribute(0, GL_FLOAT, 0);
    attribute(1, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    attribute(2, GL_UNSIGNED_BYTE, offsetof(Vertex, numbers));
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    // For premultiplied colours: the source is added whole, and what lies below is dimmed by the
    // source's alpha.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

Painter::State::~State() {
    for (unsigned made : programs)
        if (made != 0) glDeleteProgram(made);
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    glDeleteVertexArrays(1, &array);
}

// The last batch with this brush, if nothing that was drawn since lies below the new quad: pictures and texts of many
// buttons beside each other make two calls.
Painter::State::Batch& Painter::State::BatchAt(const Tiles& tiles) {
    // From the last batch backwards. A batch with the same brush may take the quad even where they
    // touch, since it is appended behind the others. One with another brush that touches it ends
    // the search: in any earlier batch the quad would be drawn below it.
    for (size_t i = open; i-- > 0;) {
        Batch& batch = batches[i];
        if (batch.CanTake(brush)) return batch;
        if (tiles.Touch(batch.covered)) break;
    }
    // Only after the search above, since this changes the order of the batches.
    if (Batch* waiting = WaitingBatch()) return *waiting;
    if (open == batches.size()) batches.emplace_back();
    Batch& next = batches[open++];
    next.brush = brush;
    // Keeps the memory, so later frames seldom have to ask for more.
    next.vertices.clear();
    next.covered.fill(0);
    return next;
}

// An earlier batch with this brush that can as well be drawn now, since nothing that came after it lies above it: the
// numbers of many counters make one call, though each lies on its icon. That batch becomes the last.
Painter::State::Batch* Painter::State::WaitingBatch() {
    std::array<uint64_t, 64> covered{};  // by those behind it
    for (size_t i = open; i-- > 0;) {
        const Batch& batch = batches[i];
        // Drawing a batch later is harmless only if no later one shares a tile with it. With
        // batches P, N, Q and a new quad for N that lies on Q, N may move if its tiles are apart
        // from Q's: the order becomes P, Q, N.
        const bool isFree = std::ranges::equal(batch.covered, covered, [](auto a, auto b) { return (a & b) == 0; });
        if (isFree && batch.CanTake(brush)) {
            const auto place = batches.begin() + static_cast<ptrdiff_t>(i);
            // Takes this batch to the end and moves those behind it forward by one, in their
            // order.
            std::rotate(place, place + 1, batches.begin() + static_cast<ptrdiff_t>(open));
            return &batches[open - 1];
        }
        std::ranges::transform(covered, batch.covered, covered.begin(), std::bit_or<>());
    }
    return nullptr;
}

void Painter::State::Flush() {
    // Closed before drawing, so the batches are given up even when the clip is empty and nothing
    // is drawn.
    const size_t count = std::exchange(open, 0);
    // Besides saving work, this keeps negative sizes from glScissor, which refuses them.
    if (target.clip.right <= target.clip.left || target.clip.top <= target.clip.bottom) return;
    for (size_t i = 0; i < count; ++i) Draw(batches[i]);
}

// What the graphics card does next goes to the target.
void Painter::State::Aim() const {
    const Clip& clip = target.clip;
    (target.hasPixels ? glDisable : glEnable)(GL_RASTERIZER_DISCARD);
    // Frame, viewport and clip are set anew for each call, so changing `target` needs no call to
    // the graphics library by itself.
    glBindFramebuffer(GL_FRAMEBUFFER, target.frame);
    glViewport(0, 0, target.width, target.height);
    glScissor(clip.left, clip.bottom, clip.right - clip.left, clip.top - clip.bottom);
}

void Painter::State::Draw(const Batch& batch) {
    const auto& [program, texture, layer] = batch.brush;
    if (programs[program] == 0) programs[program] = MakeProgram(program);
    Aim();
    glUseProgram(programs[program]);
    // The mask program reads a second texture, from unit 1. Unit 0 is chosen afterwards and so
    // stays the active one.
    if (layer != 0) {
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, layer);
    }
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, texture);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(batch.vertices.size() * sizeof(Vertex)),
                 batch.vertices.data(), GL_STREAM_DRAW);
    // Six indices for every four vertices: 8 vertices are drawn with 12.
    glDrawElements(GL_TRIANGLES, static_cast<int>(batch.vertices.size() / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
    ++calls;
}

void Painter::State::Clear(Color color) {
    // What was painted before must be in the frame first, or it would appear on top of the new
    // colour.
    Flush();
    const Clip& clip = target.clip;
    if (clip.right <= clip.left || clip.top <= clip.bottom) return;
    Aim();
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, color.a);
    // The scissor test holds here too: only the clip is filled. The target's opacity doesn't
    // count.
    glClear(GL_COLOR_BUFFER_BIT);
}

Vertex Painter::State::Corner(Vec2 place, Vec2 at) const {
    Vec2 clip = target.toClip * place;
    return {clip.x, clip.y, at.x, at.y, {}, {}};
}

// The order of corners is the one that the indices expect. A part with negative height turns the
// picture over, as letters need; the slant moves only the upper edge. In a picture 100 wide, a
// part from 10 with width 20 gives 0.1 and 0.3.
std::array<Vertex, 4> Painter::State::Quad(const Rect& place, const Rect& part, Vec2 pictureSize, float slant) const {
    float left = part.x / pictureSize.x, right = (part.x + part.width) / pictureSize.x;
    float bottom = part.y / pictureSize.y, top = (part.y + part.height) / pictureSize.y;
    float x = place.x + place.width, y = place.y + place.height;
    return {Corner({place.x, place.y}, {left, bottom}), Corner({x, place.y}, {right, bottom}),
            Corner({place.x + slant, y}, {left, top}), Corner({x + slant, y}, {right, top})};
}

void Painter::State::Add(std::array<Vertex, 4> quad, std::array<uint8_t, 4> color, std::array<uint8_t, 4> numbers) {
    const Tiles tiles(quad);
    // Before a batch is looked for, so that hidden quads neither open one nor block others.
    if (!tiles.OnScreen()) return;
    Batch& batch = BatchAt(tiles);
    // Later quads with another brush find by these tiles that they can't go below this one.
    tiles.Mark(batch.covered);
    for (auto& corner : quad) {
        corner.color = color;
        corner.numbers = numbers;
    }
    batch.vertices.insert(batch.vertices.end(), quad.begin(), quad.end());
}

// Opacity is taken as it is now, so a later change leaves waiting quads alone. White with alpha
// 0.5 gives 128 four times; with glow the last is 0, and what lies below isn't dimmed.
std::array<uint8_t, 4> Painter::State::Premultiplied(Color color, bool glow) const {
    float alpha = std::clamp(color.a * target.opacity, 0.f, 1.f);
    // Colour without alpha adds to what lies below, in the same call as pictures that cover it.
    return {ToByte(color.r * alpha), ToByte(color.g * alpha), ToByte(color.b * alpha),
            glow ? uint8_t(0) : ToByte(alpha)};
}

// Layers have the size of the target, so that a pixel has the same place in both and clips hold
// for either.
Texture& Painter::State::TakeLayer() {
    for (auto& kept : layers) {
        if (kept.used || kept.texture->Width() != target.width || kept.texture->Height() != target.height) continue;
        kept.used = true;
        return *kept.texture;
    }
    // Those in use must stay, as masks point to their textures. These pointers also survive when
    // the list grows, since only the owners move.
    std::erase_if(layers, [](auto& kept) { return !kept.used; });  // of another size: the window's before it changed
    layers.push_back({std::make_unique<Texture>(target.width, target.height), true});
    return *layers.back().texture;
}

const Sprite& Painter::State::White() {
    if (!white.texture) {
        white.texture = std::make_shared<Texture>(Image{1, 1, {255, 255, 255, 255}});
        white.part = {0, 0, 1, 1};
    }
    return white;
}

// The pixels that a quad touches.
Clip Painter::State::Pixels(const std::array<Vertex, 4>& quad) const {
    auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
    auto [bottom, top] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
    auto pixel = [](float clip, int size) {
        // From -1 to 1 to whole pixels, rounded to the nearest: 0.5 on a width of 800 gives 600.
        // Outside the target the result stops at its edge.
        return static_cast<int>(std::lround((std::clamp(clip, -1.f, 1.f) + 1) / 2 * static_cast<float>(size)));
    };
    return {pixel(left, target.width), pixel(bottom, target.height), pixel(right, target.width),
            pixel(top, target.height)};
}

Painter::Painter() : _state(std::make_unique<State>()) {}
Painter::~Painter() = default;

void Painter::SetSpace(const Rect& space) {
    _state->target.space = space;
    _state->target.view = ToClip(space);
    // The former transform goes, and toClip is made anew from the new view.
    SetTransform({});
}
const Rect& Painter::Space() const { return _state->target.space; }
Vec2 Painter::Pixels() const {
    return {static_cast<float>(_state->target.width), static_cast<float>(_state->target.height)};
}

void Painter::SetTransform(const Affine& toSpace) {
    _state->target.transform = toSpace;
    // The transform is applied first, then the view. It replaces the former one and isn't added to
    // it.
    _state->target.toClip = _state->target.view * toSpace;
}
const Affine& Painter::Transform() const { return _state->target.transform; }
void Painter::SetOpacity(float opacity) { _state->target.opacity = opacity; }
float Painter::Opacity() const { return _state->target.opacity; }

void Painter::Clear(Color color) { _state->Clear(color); }

void Painter::Picture(const Texture& texture, const Rect& part, const Rect& place, Color color,
                      const Material& material) {
    Picture(texture, part, place, color, material, 0);
}

void Painter::Picture(const Texture& texture, const Rect& part, const Rect& place, Color color,
                      const Material& material, float sharper) {
    // Chosen by the number of the shade, so the order here must be that of its values.
    constexpr Program programs[] = {PictureProgram, GreyProgram, LightProgram};
    _state->brush = {programs[static_cast<size_t>(material.shade)], State::NameOf(texture)};
    // The eighth makes `sharper` fit into a byte: 2 becomes 0.25 and is sent as 64, and from 8 on
    // it stays at 255.
    _state->Add(_state->Quad(place, part, texture.Size()), _state->Premultiplied(color, material.glow),
                {ToByte(material.amount), ToByte(sharper / 8)});
}

void Painter::Picture(const Sprite& sprite, const Rect& place, Color color, const Material& material) {
    Picture(*sprite.texture, sprite.part, place, color, material);
}

// By how much both borders have to shrink to fit.
static float Fitting(float length, float borders) {
    // Borders of 40 in a length of 30 shrink to 0.75. A mirrored place has a negative length, so
    // its size counts; borders of 0 never reach the division.
    return borders > std::abs(length) ? std::abs(length) / borders : 1;
}

// In a place that is too small for them the borders shrink, all alike, so that corners keep their shape.
void Painter::Sliced(const Sprite& sprite, const Rect& place, float scale, Color color, const Material& material) {
    const Border& border = sprite.border;
    const Rect& part = sprite.part;
    // The smaller factor serves both directions, since two different ones would distort the
    // corners.
    scale *= std::min(Fitting(place.width, (border.left + border.right) * scale),
                      Fitting(place.height, (border.bottom + border.top) * scale));
    // The three parts of one direction: where each begins and how long it is, in the picture and in the place.
    struct Slice {
        float from, size, at, length;
    };
    auto slices = [&](float from, float size, float low, float high, float at, float length) -> std::array<Slice, 3> {
        // In a mirrored place all three parts run backwards, so the borders' lengths become
        // negative as well.
        float mirror = length < 0 ? -scale : scale;
        // With length 100, borders of 10 and 20 and a scale of 2, 40 are left: the parts begin at
        // 0, 20 and 60 and are 20, 40 and 40 long.
        float middle = length - (low + high) * mirror;
        // A middle that has no room left, or by rounding less than none, becomes 0 and is skipped
        // below.
        return {Slice{from, low, at, low * mirror},
                Slice{from + low, size - low - high, at + low * mirror, middle * mirror > 0 ? middle : 0},
                Slice{from + size - high, high, at + length - high * mirror, high * mirror}};
    };
    auto columns = slices(part.x, part.width, border.left, border.right, place.x, place.width);
    auto rows = slices(part.y, part.height, border.bottom, border.top, place.y, place.height);
    for (auto& row : rows)
        for (auto& column : columns) {
            // Also keeps the divisions below from a length of 0.
            if (row.length == 0 || column.length == 0) continue;
            // An edge that is squeezed along its way would be blurred across it too.
            const float across = std::max(column.size, 1.f) / column.length,
                        along = std::max(row.size, 1.f) / row.length;
            // How many doublings lie between the two directions: 1 pixel for each unit along and
            // 0.25 across give 2. The minimum of 1 pixel above keeps the logarithm from 0.
            const float squeezed = std::log2(std::abs(along / across));
            Picture(*sprite.texture, {column.from, row.from, column.size, row.size},
                    {column.at, row.at, column.length, row.length}, color, material, std::abs(squeezed));
        }
}

void Painter::Tiled(const Sprite& sprite, const Rect& place, float scale, Color color, const Material& material) {
    const Rect& part = sprite.part;
    Vec2 tile = part.Size() * scale;
    // Steps of 0 or less would never reach the end of the place.
    if (tile.x <= 0 || tile.y <= 0) return;
    for (float y = 0; y < place.height; y += tile.y)
        for (float x = 0; x < place.width; x += tile.x) {
            // The last tile is cut, not squeezed: tiles of 32 in a width of 80 are 32, 32 and 16
            // wide, and the last shows half of the part.
            float width = std::min(tile.x, place.width - x), height = std::min(tile.y, place.height - y);
            Picture(*sprite.texture, {part.x, part.y, width / scale, height / scale},
                    {place.x + x, place.y + y, width, height}, color, material);
        }
}

void Painter::Filled(const Sprite& sprite, const Rect& place, FillFrom from, float amount, Color color,
                     const Material& material) {
    amount = std::clamp(amount, 0.f, 1.f);
    // Cuts picture and place alike, so the picture is uncovered and not stretched. From the right
    // with 0.25, a place of 100 begins at 75 and is 25 wide; the start has to move before the size
    // shrinks.
    auto cut = [&](Rect all) {
        bool across = from == FillFrom::Left || from == FillFrom::Right;
        if (from == FillFrom::Right) all.x += all.width * (1 - amount);
        if (from == FillFrom::Top) all.y += all.height * (1 - amount);
        (across ? all.width : all.height) *= amount;
        return all;
    };
    if (amount > 0) Picture(*sprite.texture, cut(sprite.part), cut(place), color, material);
}

// A picture of one white pixel, tinted, so that boxes go the same way as pictures.
void Painter::Box(const Rect& place, Color color) { Picture(_state->White(), place, color); }

void Painter::Draw(const LetterQuad& letter, Color color) {
    auto& sheet = LetterSheet::Instance();
    // Waiting letters hold the old texture's name and coordinates in parts of its old height.
    // Texture() may delete that one when the sheet has grown, so they must be drawn before.
    if (sheet.Changed()) _state->Flush();  // with the sheet as it was
    _state->brush = {LetterProgram, sheet.Texture()};
    // Asked for after Texture(), so that the height is that of the texture just named.
    Vec2 size{LetterSheet::Width, static_cast<float>(sheet.Height())};
    _state->Add(_state->Quad(letter.place, letter.part, size, letter.slant), _state->Premultiplied(color, false),
                {ToByte(letter.edge), ToByte(letter.softness)});
}

void Painter::PushMask(const Rect& place) {
    auto& target = _state->target;
    if (target.toClip.b != 0 || target.toClip.c != 0) return PushMask(_state->White(), place);  // it lies askew
    // Waiting quads still belong to the wider clip.
    _state->Flush();
    _state->masks.emplace_back().clipBefore = target.clip;
    // Overlapping with the former clip lets masks inside each other only narrow it.
    target.clip = Overlap(target.clip, _state->Pixels(_state->Quad(place, {}, {1, 1})));
}

void Painter::PushMask(const Sprite& sprite, const Rect& place) {
    auto& target = _state->target;
    // What waits must go to the former frame before the target changes to the layer.
    _state->Flush();
    State::Mask mask{target.clip, &_state->TakeLayer(), target.frame, State::NameOf(*sprite.texture),
                     _state->Quad(place, sprite.part, sprite.texture->Size())};
    _state->masks.push_back(mask);
    target.clip = Overlap(target.clip, _state->Pixels(mask.quad));
    target.frame = mask.layer->Frame();
    // A layer may still hold what an earlier mask left. Clearing the clip alone is enough, since
    // PopMask draws the layer with this same clip.
    _state->Clear({0, 0, 0, 0});
}

void Painter::PopMask() {
    if (_state->masks.size() <= _state->target.masksBelow) throw std::logic_error("no mask to take away");
    _state->PopMask();
}

// Ends the last mask. What waits is drawn while the mask's clip and layer still hold; then the
// layer is drawn through the mask's picture into the frame before. The former clip returns last,
// as the layer is clean only inside the mask's own.
void Painter::State::PopMask() {
    Mask mask = masks.back();
    masks.pop_back();
    Flush();
    if (mask.layer) {
        target.frame = mask.frameBefore;
        brush = {MaskProgram, mask.texture, mask.layer->_name};
        // Without a colour of its own: opacity was already worked into what the layer holds.
        Add(mask.quad, {}, {});
        // At once, since the layer is free for the next mask after this.
        Flush();
        for (auto& kept : layers)
            if (kept.texture.get() == mask.layer) kept.used = false;
    }
    target.clip = mask.clipBefore;
}

// Paints into another frame in the middle of whatever goes on, with a fresh target: full clip,
// full opacity, no mask from outside. Visits can lie inside each other, as each keeps the target
// that it found.
void Painter::Into(unsigned frame, int width, int height, const Rect& space, const std::function<void(Painter&)>& paint,
                   bool hasPixels) {
    // Brings the painter back to where it was, also when the painting throws.
    struct Visit {
        State& state;
        State::Target before;
        ~Visit() {
            while (state.masks.size() > state.target.masksBelow) state.PopMask();
            // Before the target is put back, or the last quads would land in the outer frame.
            state.Flush();
            state.target = before;
        }
    };
    // Quads of the outer target must be drawn while it is still set.
    _state->Flush();
    Visit visit{*_state, _state->target};
    _state->target = State::Target();
    _state->target.frame = frame;
    _state->target.width = _state->target.clip.right = width;
    _state->target.height = _state->target.clip.top = height;
    _state->target.masksBelow = _state->masks.size();
    _state->target.hasPixels = hasPixels;
    SetSpace(space);
    paint(*this);
}

// Batches keep only a texture's name and its pixels are read when they are drawn. If a waiting one
// uses this texture, all are drawn now, in their order, so they show it as it is before it
// changes.
void Painter::Finish(const Texture& texture) {
    const unsigned name = texture._name != 0 ? texture._name : TextureMemory::Instance().Find(texture);
    auto& batches = _state->batches;
    const auto end = batches.begin() + static_cast<ptrdiff_t>(_state->open);
    if (std::any_of(batches.begin(), end, [&](auto& batch) { return batch.brush.texture == name; })) _state->Flush();
}

// Counts from the last time this was asked, and begins again at 0.
int Painter::TakeCalls() { return std::exchange(_state->calls, 0); }

void Material::Fields(FieldList& list) { list.All("shade, amount, glow", shade, amount, glow); }
DATA_ASSET(Material)

}  // namespace engine
