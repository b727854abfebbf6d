#pragma once
#include "engine/scene/Fields.h"

// Records that have a file of their own, so that code and templates can ask for them by name:
//
//     <Material shade="Grey" amount="1"/>
//
// In the record's source stands DATA_ASSET(Material); it has a `void Fields(FieldList&)`, as RECORD_FIELDS gives it.
namespace engine {

struct DataKind {
    std::string_view name;
    const std::type_info& type;
    std::shared_ptr<void> (*make)();
    void (*fields)(void* record, FieldList& list);
};
bool RegisterData(const DataKind& kind);

template <class T>
DataKind DataKindOf(std::string_view name) {
    return {name, typeid(T), []() -> std::shared_ptr<void> { return std::make_shared<T>(); },
            [](void* record, FieldList& list) { static_cast<T*>(record)->Fields(list); }};
}

#define DATA_ASSET(Class) \
    [[maybe_unused]] static const bool registered##Class = engine::RegisterData(engine::DataKindOf<Class>(#Class));

struct Data {
    std::shared_ptr<void> record;
    const std::type_info* type;
};
// Throws TemplateError if the text can't be read or is of no known kind; what is wrong with its fields is a complaint.
Data ReadData(std::string_view xml, std::string file, Assets& assets, std::vector<std::string>& complaints);

}  // namespace engine
