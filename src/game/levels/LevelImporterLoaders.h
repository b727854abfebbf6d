#pragma once
#include "game/levels/WebLevelLoadingManager.h"

namespace match3 {
class JsonLevelImporter;
}

namespace game::levels {

using LevelImporterPtr = std::shared_ptr<const match3::JsonLevelImporter>;

// Brings one level's file and tells once how that went; late comers hear it too. Whoever asked for it keeps it: nobody
// hears anything of one that has been dropped, which any callback may do.
class BaseLevelImporterLoader {
public:
    using OnText = std::function<void(const std::string&)>;

    virtual ~BaseLevelImporterLoader() = default;

    // The name of the level's file in the place from which it is read.
    const std::string& Name() const { return _name; }
    bool IsError() const { return _isError; }
    bool IsCompleted() const { return _isCompleted; }               // whether the loading has ended, well or not
    const LevelImporterPtr& Importer() const { return _importer; }  // the level, once the loading has gone well

    BaseLevelImporterLoader& OnDone(const OnText& callback);   // gets the file's text
    BaseLevelImporterLoader& OnError(const OnText& callback);  // gets the reason, also that the text is no level
    // Called with the part that has come, 0 to 1; a later callback replaces it.
    BaseLevelImporterLoader& OnProgressChange(std::function<void(float)> callback);

    Life life;

protected:
    BaseLevelImporterLoader(library::Row<library::LevelLibItem> item, std::string name)
        : LevelLibItem(std::move(item)), _name(std::move(name)) {}

    // Whoever hears of these may end the loader: nothing may follow them.
    void SetComplete(const std::string& text);
    void SetError(const std::string& error);
    void SetProgressChange(float progress) const;

    const library::Row<library::LevelLibItem> LevelLibItem;

private:
    virtual void ForgetText() {}  // called when the text is no level: the next try has to load it anew

    std::string _name, _levelContent, _errorText;
    LevelImporterPtr _importer;
    bool _isError = false, _isCompleted = false;
    Event<const std::string&> _onDone, _onError;
    std::function<void(float)> _onProgressChange;
    Subscriptions _callbacks;
};

// Loads from the files that come with the game. It begins when it is made.
class LocalLevelImporterLoader final : public BaseLevelImporterLoader {
public:
    explicit LocalLevelImporterLoader(const library::Row<library::LevelLibItem>& item);
};

// Loads from the content network, or the copy that the device has kept.
class WebLevelImporterLoader final : public BaseLevelImporterLoader {
public:
    using GetFullStaticUrl = std::function<std::string(const std::string& partialUrl)>;

    WebLevelImporterLoader(const library::Row<library::LevelLibItem>& item, WebLevelLoadingManager& downloads,
                           GetFullStaticUrl getFullStaticUrl)
        : BaseLevelImporterLoader(item, item->file),
          _downloads(downloads),
          _getFullStaticUrl(std::move(getFullStaticUrl)) {}

    void OnStart(std::function<void(const engine::HttpCall&)> callback) { _onStart = std::move(callback); }
    void ProcessRequest();  // begins to load; a level that the device has is done inside the call

private:
    void ForgetText() override { _downloads.DeleteLevel(LevelLibItem->file); }
    std::string GetLevelUrl() const;
    void Fail(const std::string& error);

    WebLevelLoadingManager& _downloads;
    GetFullStaticUrl _getFullStaticUrl;
    std::function<void(const engine::HttpCall&)> _onStart;
};

}  // namespace game::levels
