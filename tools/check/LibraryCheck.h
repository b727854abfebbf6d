#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "base/Json.h"
#include "base/Ordered.h"
#include "check/MapCheck.h"
#include "game/library/prompts/TutorialStepLibrary.h"

// The tables of the library as they ship, in every language, and the levels.
class LibraryCheck {
public:
    LibraryCheck(const std::filesystem::path& content,
                 const std::filesystem::path& shipped);  // the content may have no library

    std::vector<std::string> Check(bool alsoLevels);  // gives what is wrong; with levels it takes seconds
    std::string Sizes() const;                        // how many rows each table has, and how many texts
    // Zones as the map has to show them; to be asked after the check.
    const std::vector<ZoneOnMap>& Zones() const { return _zones; }
    // The tutorial's steps with the texts of all languages.
    std::vector<game::library::TutorialStepLibItem> TutorialSteps() const;
    // Pictures that rows ask for: where it is asked, and the picture's name. To be asked after the check.
    const std::vector<std::pair<std::string, std::string>>& Pictures() const { return _pictures; }

private:
    void CheckKeys(const Json& tables, const Json& known, const std::string& place);
    void CheckTexts(const std::string& locale);
    void CheckTranslations();
    void CheckIds(const Json& tables);
    void CheckTargeting(const Json& known);
    void CheckGoods();
    template <class Rows>
    void CheckReels(const char* table, const Rows& rows);
    void CheckBundles();
    void CheckLevels();
    void CollectZones();
    void CollectPictures();
    void CollectOffers();
    void Complain(const std::string& place, const std::string& what) { _complaints.insert(place + ": " + what); }

    std::filesystem::path _content, _shipped;
    OrderedMap<std::string, Json> _documents;  // the documents of tables, by language
    OrderedSet<std::string> _complaints;
    std::vector<ZoneOnMap> _zones;
    std::vector<std::pair<std::string, std::string>> _pictures;
};
