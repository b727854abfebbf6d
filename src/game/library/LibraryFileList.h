#pragma once
#include "base/Json.h"

namespace game::library {

// Which languages have a document, and where. The list of those that come with the game has this form too.
struct LibraryGetFileListResponseData {
    struct FileData {
        std::string locale;
        std::string fileName;  // the document's path below the static content
        FIELDS(locale, fileName)
    };
    struct ResponseData {
        std::vector<FileData> files;
        std::string localeDefault;  // the language for players whose own isn't there
        FIELDS(files, localeDefault)
    };

    ResponseData response;
    FIELDS(response)
};

}  // namespace game::library
