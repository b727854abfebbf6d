/*
 * Chooses a pool by mech id and returns a view of the class that shows such tiles. The constructor
 * ties each id to one class, and callers see only the TileView base. A view from here still has to
 * get its tile through Load, as TilesView does right after the request.
 */
#include "game/match3scene/board/TileViewFactory.h"

#include "game/match3scene/mechs/blocktile/BlockTileView.h"
#include "game/match3scene/mechs/bomb/BombMechView.h"
#include "game/match3scene/mechs/catbomb/CatBombMechView.h"
#include "game/match3scene/mechs/coin/CoinMechView.h"
#include "game/match3scene/mechs/colorbomb/ColorBombMechView.h"
#include "game/match3scene/mechs/line/LineMechView.h"
#include "game/match3scene/mechs/owl/OwlMechView.h"
#include "game/match3scene/mechs/rune/RuneMechView.h"
#include "game/match3scene/mechs/simpletile/SimpleTileView.h"
#include "game/match3scene/mechs/snitch/SnitchMechView.h"
#include "game/match3scene/mechs/timerbomb/TimerBombMechView.h"
#include "match3/core/MechId.h"

namespace game::match3scene {
namespace {

// The pools differ only in the class they construct. Their common base works with TileView, so one
// map can hold them all and the lookup needs no knowledge of the concrete class.
template <class T>
class TileViewPool final : public M3GoPool<TileView> {
    std::unique_ptr<TileView> CreateNewInstance(engine::Object& parent) override { return std::make_unique<T>(parent); }
};

}  // namespace

// A mech that puts tiles on the board needs an entry here, or the first request for one of its
// views throws.
TileViewFactory::TileViewFactory() {
    using match3::MechId;
    _pools[MechId::SIMPLE_TILE] = std::make_unique<TileViewPool<SimpleTileView>>();
    _pools[MechId::LINE] = std::make_unique<TileViewPool<LineTileView>>();
    _pools[MechId::BOMB] = std::make_unique<TileViewPool<BombTileView>>();
    _pools[MechId::COLOR_BOMB] = std::make_unique<TileViewPool<ColorBombTileView>>();
    _pools[MechId::COIN] = std::make_unique<TileViewPool<CoinTileView>>();
    _pools[MechId::CAT_BOMB] = std::make_unique<TileViewPool<CatBombTileView>>();
    _pools[MechId::RUNE] = std::make_unique<TileViewPool<RuneTileView>>();
    _pools[MechId::BLOCK_TILE] = std::make_unique<TileViewPool<BlockTileView>>();
    _pools[MechId::SNITCH] = std::make_unique<TileViewPool<SnitchTileView>>();
    _pools[MechId::TIMER_BOMB] = std::make_unique<TileViewPool<TimerBombTileView>>();
    _pools[MechId::OWL] = std::make_unique<TileViewPool<OwlTileView>>();
}

TileViewFactory::~TileViewFactory() = default;

TileView& TileViewFactory::GetTileViewInstanceForMechId(int mechId, engine::Object& parent) {
    // Looked up with find, because indexing adds an entry, as the constructor relies on; an
    // unknown id would then leave an empty pointer in the map and fail on its use instead of
    // naming the mech.
    auto found = _pools.find(mechId);
    if (found == _pools.end()) throw std::logic_error("Can't create tile view for mech: " + std::to_string(mechId));
    return found->second->GetInstance(parent);
}

}  // namespace game::match3scene
