/*
 * Turns XML into a tree of elements that know their file and line, and fills C++ fields from it.
 * ReadRecord runs a record's field list over a FieldReader: Add finds each field's text or
 * elements and has its kind read them, and FindUnknown comes last. A record inside a record goes
 * through ReadRecord again, with the same list of complaints. Unreadable XML throws, while a bad
 * field only adds a complaint.
 */
#include "engine/scene/Element.h"

#include <algorithm>
#include <pugixml.hpp>

namespace engine {

std::string At(const FilePlace& place, std::string_view complaint) {
    return fmt::format("{}:{}: {}", *place.file, place.line, complaint);
}

const Attribute* Element::Find(std::string_view attribute) const {
    auto found = std::ranges::find(attributes, attribute, &Attribute::name);
    return found == attributes.end() ? nullptr : &*found;
}

// From XML to elements that know their lines.
class ElementParser {
public:
    ElementParser(std::string_view xml, std::string file)
        : _xml(xml), _file(std::make_shared<const std::string>(std::move(file))) {}

    Element Root() const {
        pugi::xml_document document;
        auto result = document.load_buffer(_xml.data(), _xml.size(), pugi::parse_default | pugi::parse_trim_pcdata);
        if (!result) throw TemplateError(At(PlaceAt(result.offset), result.description()));
        if (document.first_child() != document.last_child())
            throw TemplateError(At(PlaceAt(document.last_child().offset_debug()), "a template is one object"));
        return Read(document.first_child(), 0);
    }

private:
    FilePlace PlaceAt(ptrdiff_t offset) const {
        const auto before = _xml.substr(0, static_cast<size_t>(std::max<ptrdiff_t>(offset, 0)));
        return {_file, 1 + static_cast<int>(std::ranges::count(before, '\n'))};
    }
    Element Read(const pugi::xml_node& node, int depth) const {
        Element element{node.name(), node.text().get(), {}, {}, PlaceAt(node.offset_debug())};
        // Bounds the recursion: the root has depth 0, so 101 levels pass and the next one throws.
        if (depth > 100) throw TemplateError(At(element.place, "too many elements inside each other"));
        for (auto& attribute : node.attributes())
            element.attributes.push_back({attribute.name(), attribute.value(), element.place});
        for (auto& child : node.children())
            if (child.type() == pugi::node_element) element.children.push_back(Read(child, depth + 1));
        return element;
    }

    std::string_view _xml;
    std::shared_ptr<const std::string> _file;
};

Element ReadElement(std::string_view xml, std::string file) { return ElementParser(xml, std::move(file)).Root(); }

void FieldReader::Add(std::string_view name, void* value, const FieldKind& kind, bool optional) {
    _known.push_back(name);
    // An attribute wins: child elements of the same name are then neither read nor complained of,
    // as the name is known.
    if (const Attribute* attribute = _element.Find(name)) {
        FieldSource source = _source;
        source.text = attribute->value;
        // Without an element a record can't be read from an attribute; ReadRecord throws for it.
        source.element = nullptr;
        source.index = 0;
        return Set(value, kind, source, attribute->place);
    }
    int count = 0;
    for (auto& child : _element.children)
        if (child.name == name) {
            FieldSource source = _source;
            source.text = child.text;
            source.element = &child;
            // Only matching children count. A list is cleared at index 0 and grows with each
            // further one; a plain field keeps the last value.
            source.index = count++;
            Set(value, kind, source, child.place);
        }
    // Other fields that aren't written keep the value they had.
    if (count == 0 && kind.refers && !optional)
        _complaints.push_back(At(_element.place, fmt::format("{} needs '{}'", _element.name, name)));
}

void FieldReader::FindUnknown(bool children) const {
    auto unknown = [this](const std::string& name) { return std::ranges::find(_known, name) == _known.end(); };
    auto complain = [this](const std::string& name, const FilePlace& place) {
        const std::vector<std::string> known(_known.begin(), _known.end());
        _complaints.push_back(
            At(place, fmt::format("{} has no '{}', only {}", _element.name, name, text::Join(known, ", "))));
    };
    for (auto& attribute : _element.attributes)
        if (unknown(attribute.name)) complain(attribute.name, attribute.place);
    for (auto& child : _element.children)
        if (children && unknown(child.name)) complain(child.name, child.place);
}

void FieldReader::Set(void* value, const FieldKind& kind, const FieldSource& source, const FilePlace& place) const {
    // Caught for each field, so that one pass reports all bad fields. A field that failed may be
    // partly set.
    try {
        kind.read(source, value);
    } catch (const std::exception& error) {
        _complaints.push_back(At(place, error.what()));
    }
}

void FieldSource::ReadRecord(void (*fields)(void* record, FieldList& list), void* record) const {
    if (!element) throw FieldError("expected an element of its own, not a text");
    FieldReader reader(*element, *this, *complaints);
    fields(record, reader);
    reader.FindUnknown(true);
}

}  // namespace engine
