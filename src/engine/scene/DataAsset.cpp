/*
 * Keeps a table from names to kinds of data, filled by registration, and reads a file by looking
 * up its root element's name, making that record and filling its fields.
 */
#include "engine/scene/DataAsset.h"

#include <map>

#include "engine/scene/Element.h"

namespace engine {

static auto& DataKinds() {
    static std::map<std::string_view, DataKind> kinds;
    return kinds;
}

bool RegisterData(const DataKind& kind) {
    // The keys are views of the names given, so these must outlive the table; DATA_ASSET gives
    // literals.
    if (!DataKinds().emplace(kind.name, kind).second)
        throw std::logic_error(fmt::format("two kinds of data are called {}", kind.name));
    return true;
}

Data ReadData(std::string_view xml, std::string file, Assets& assets, std::vector<std::string>& complaints) {
    const Element root = ReadElement(xml, std::move(file));
    auto kind = DataKinds().find(root.name);
    if (kind == DataKinds().end()) throw TemplateError(At(root.place, "no kind of data " + root.name));
    FieldSource source;
    source.assets = &assets;
    source.complaints = &complaints;
    source.element = &root;
    Data data{kind->second.make(), &kind->second.type};
    source.ReadRecord(kind->second.fields, data.record.get());
    return data;
}

}  // namespace engine
