#pragma once
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Fields.h"

// Content as it is written: elements that know where they stand, and how they fill what C++ declares.
namespace engine {

// The file and line in which something stands, for complaints.
struct FilePlace {
    std::shared_ptr<const std::string> file;
    int line = 0;
};

struct Attribute {
    std::string name, value;
    FilePlace place;
};

// An object, a component, a record, or a field's value.
struct Element {
    std::string name, text;
    std::vector<Attribute> attributes;
    std::vector<Element> children;
    FilePlace place;

    const Attribute* Find(std::string_view attribute) const;
    // Objects are written in lower case, components and records with a capital.
    bool IsObject() const { return name[0] < 'A' || name[0] > 'Z'; }
};

// The file can't be read at all.
struct TemplateError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

Element ReadElement(std::string_view xml, std::string file);  // throws TemplateError

std::string At(const FilePlace& place, std::string_view complaint);

// Sets the fields of one component, object or record from its element.
class FieldReader final : public FieldList {
public:
    FieldReader(const Element& element, const FieldSource& source, std::vector<std::string>& complaints)
        : _element(element), _source(source), _complaints(complaints) {}

    void Add(std::string_view name, void* value, const FieldKind& kind, bool optional) override;
    // Complains of attributes and elements that no field has taken, once all fields were added.
    void FindUnknown(bool children) const;

private:
    void Set(void* value, const FieldKind& kind, const FieldSource& source, const FilePlace& place) const;

    const Element& _element;
    const FieldSource& _source;
    std::vector<std::string>& _complaints;
    std::vector<std::string_view> _known;
};

}  // namespace engine
