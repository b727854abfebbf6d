#pragma once
#include <functional>

namespace match3 {

class MechApi;
class Tile;

// What happens when two boost tiles are moved together.
class Combo {
public:
    explicit Combo(int id) : Id(id) {}
    virtual ~Combo() = default;

    const int Id;

    void Load(MechApi* hub) { api = hub; }

    // The second tile is the one that the first was moved onto.
    virtual bool AcceptsTiles(const Tile* tile1, const Tile* tile2) const = 0;
    virtual void Trigger(Tile* leadTile, Tile* otherTile) = 0;

    // The two tiles change places first, unless the combo has its own way to begin: it then calls back when it is time.
    virtual bool TriggeredAfterSwap() const { return true; }
    virtual void BeforeTriggered(Tile*, Tile*, std::function<void()>) {}

protected:
    // Whether the tiles are of these mechs, in either order.
    static bool ArePair(const Tile* tile1, const Tile* tile2, int mechId1, int mechId2);
    static Tile* TileOfMech(int mechId, Tile* tile1, Tile* tile2);

    MechApi* api = nullptr;
};

}  // namespace match3
