#pragma once

namespace match3 {

class BaseLevel;
class IOwnTileHitReactMech;
class ITileProvideMech;
class BoardCell;
class MechApi;
class Tile;
struct MechDescriptor;

// A mechanic of the board in one round. The round drives its life: Load, TryPostLoad until it is ready, Start, Dispose.
// Mechs know each other through the hub alone.
class BaseMech {
public:
    virtual ~BaseMech() = default;

    void Init(const MechDescriptor* descriptor, MechApi* hub);
    virtual void Load(BaseLevel*) {}
    virtual int TryPostLoad(BaseLevel*) { return 0; }  // gives a LoadingResult
    virtual int StartOrder() { return 0; }
    virtual void Start() {}
    virtual void Dispose() {}

    int Id() const { return _id; }
    const char* Name() const;
    const MechDescriptor* Descriptor() const { return _descriptor; }

    MechApi* api = nullptr;
    // This mech in the roles that it plays for its own tiles, null for those it doesn't play. Asked too often for a
    // cast.
    IOwnTileHitReactMech* tileHitReactor = nullptr;
    ITileProvideMech* tileProvider = nullptr;
    bool isPostLoaded = false;  // TryPostLoad has succeeded; the round sets this

private:
    const MechDescriptor* _descriptor = nullptr;
    int _id = 0;
};

}  // namespace match3
