#pragma once
#include "base/Event.h"
#include "core/Action.h"
#include "game/library/LibraryList.h"
#include "game/library/LocalLibraryProvider.h"

namespace game::library {

// Has the document that the game runs with, and the tables that are filled from it.
class GameLibraryController {
public:
    static GameLibraryController* Instance() { return InstanceOf<GameLibraryController>::Current(); }
    GameLibraryController(shared::DeviceSettings& settings, int appVersionCode)
        : _localLibraryProvider(settings, appVersionCode) {}

    void LoadDataFromLocal(const core::Action& onDone);  // a device without any throws, and the start ends there

    // False for a document that the game couldn't run with: then everything stays as it was.
    bool SetData(const std::shared_ptr<const LibrariesData>& librariesData, bool withLocalBackup,
                 const std::string& dataUrl, LibrarySource source, bool isActual);
    void ChangeStatus(LibrarySource source, bool isActual);

    const std::shared_ptr<const LibrariesData>& CurrentData() const { return _currentData; }
    const std::string& CurrentUrl() const { return _currentUrl; }
    LibrarySource CurrentSource() const { return _currentSource; }
    // Whether the server has confirmed the document in this run.
    bool CurrentIsActual() const { return _currentIsActual; }
    static inline Event<> StatusChangedEvent;

    struct VersionInfo {
        std::string name;           // empty if there is no document
        bool isOverridden = false;  // whether the document stands in for the usual one
    };
    static VersionInfo GetCurrentVersionInfo();
    static std::string GetCurrentVersionForShow();
    static std::string GetCurrentVersionForLog() { return GetCurrentVersionInfo().name; }

private:
    InstanceOf<GameLibraryController> _instance{this};
    LibraryList _libraryList;
    LocalLibraryProvider _localLibraryProvider;
    std::shared_ptr<const LibrariesData> _currentData;
    std::string _currentUrl;
    LibrarySource _currentSource = LibrarySource::Undefined;
    bool _currentIsActual = false;
};

}  // namespace game::library
