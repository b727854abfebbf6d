#pragma once
#include "base/InstanceOf.h"
#include "engine/Math.h"
#include "game/library/map/LevelLibrary.h"
#include "game/library/map/StatueLibrary.h"
#include "game/library/map/ZoneLibrary.h"

namespace game::map {

// What the map asks of the game around it.
class IMapGame {
public:
    static IMapGame* Instance() { return InstanceOf<IMapGame>::Current(); }
    virtual ~IMapGame() = default;

    // The player. Levels are told by their numbers on the map, which begin with 1.
    virtual int CurrentLevelOrder() const = 0;  // the level that is to be won next, or the last one there is
    // The level that is to be won next, also if there is none of that number yet.
    virtual int RawCurrentLevelOrder() const = 0;
    virtual int LastPlayedLevelId() const = 0;  // the id of the level that was played last; 0: none
    virtual int GetStars(const library::LevelLibItem& level) const = 0;
    virtual bool IsAvailable(const library::LevelLibItem& level) const = 0;
    virtual bool IsBonusLevelPassed(const library::LevelLibItem& level) const = 0;
    virtual void SetComicsShowed(bool showed) = 0;  // the chests beside the map wait meanwhile

    // The way to other places.
    // The player has touched it on the map; else it is free, and waits until nothing else is there.
    virtual void OpenStatue(const library::StatueLibItem& statue, bool fromMap) = 0;
    virtual void OnChangeLocationManual() = 0;  // behind the comic of the map's place, also from the endless event
    virtual void OnChangeLocationLastLevel() = 0;
    virtual void OnChangeLocationNavigator() = 0;
    virtual void TryShowAutoEvent() = 0;        // leads to the place of the endless event
    virtual void OnHardcoreEventDone() = 0;     // leads back to the map
    virtual bool IsMapBeingPlayed() const = 0;  // whether the map is on the screen, with no transition going on
    virtual bool IsMapCovered() const = 0;      // whether something covers the map, such as the comic of a new place

    // What is around the map.
    virtual void ShowMapUI() = 0;
    virtual void ShowMapPopups() = 0;  // all that comes up by itself when the player comes, lessons too
    virtual void HideMapUI() = 0;
    virtual void ShowEventUI() = 0;
    virtual void HideEventUI() = 0;
    virtual void LockCanvas(bool locked) = 0;
    virtual void ShowTextPopup(const std::string& text, engine::Vec2 screenPoint) = 0;
    virtual void ShowNewZoneComics(const library::ZoneLibItem& zone) = 0;
    virtual void OpenInternetAlert(std::function<void()> onClosed) = 0;
    // Shows how downloads come; `onRepeat` asks once more for what has failed. The player may wait for all of them and
    // go on, or close it before.
    virtual void OpenBundlesDownload(std::function<void()> onRepeat, std::function<void(bool plays)> onClosed) = 0;

private:
    InstanceOf<IMapGame> _instance{this};
};

}  // namespace game::map
