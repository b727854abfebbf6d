#include "engine/scene/Template.h"

#include <algorithm>
#include <pugixml.hpp>

#include "base/Log.h"

namespace engine {

static std::string At(const FilePlace& place, std::string_view complaint) {
    return fmt::format("{}:{}: {}", *place.file, place.line, complaint);
}

static bool IsComponent(const Element& element) { return element.name[0] >= 'A' && element.name[0] <= 'Z'; }

const Attribute* Element::Find(std::string_view attribute) const {
    auto found = std::ranges::find(attributes, attribute, &Attribute::name);
    return found == attributes.end() ? nullptr : &*found;
}

// From XML to elements that know their lines.
class TemplateParser {
public:
    TemplateParser(std::string_view xml, std::string file)
        : _xml(xml), _file(std::make_shared<const std::string>(std::move(file))) {}

    Element Root() const {
        pugi::xml_document document;
        auto result = document.load_buffer(_xml.data(), _xml.size(), pugi::parse_default | pugi::parse_trim_pcdata);
        if (!result) throw TemplateError(At(Place(result.offset), result.description()));
        if (document.first_child() != document.last_child())
            throw TemplateError(At(Place(document.last_child().offset_debug()), "a template is one object"));
        return Read(document.first_child());
    }

private:
    FilePlace Place(ptrdiff_t offset) const {
        const auto before = _xml.substr(0, static_cast<size_t>(std::max<ptrdiff_t>(offset, 0)));
        return {_file, 1 + static_cast<int>(std::ranges::count(before, '\n'))};
    }
    Element Read(const pugi::xml_node& node) const {
        Element element{node.name(), node.text().get(), {}, {}, Place(node.offset_debug())};
        for (auto& attribute : node.attributes())
            element.attributes.push_back({attribute.name(), attribute.value(), element.place});
        for (auto& child : node.children())
            if (child.type() == pugi::node_element) element.children.push_back(Read(child));
        return element;
    }

    std::string_view _xml;
    std::shared_ptr<const std::string> _file;
};

// Lays what a user of a template says over the template: values replace values, components go into the one of their
// kind, objects into the one of their name, and what isn't there yet is added.
static void LayOver(Element& base, const Element& over) {
    for (auto& attribute : over.attributes) {
        auto same = std::ranges::find(base.attributes, attribute.name, &Attribute::name);
        same == base.attributes.end() ? base.attributes.push_back(attribute) : void(*same = attribute);
    }
    if (!over.text.empty()) base.text = over.text;
    const bool isComponent = IsComponent(base);
    if (isComponent)  // its children are values
        std::erase_if(base.children, [&over](const Element& value) {
            return std::ranges::find(over.children, value.name, &Element::name) != over.children.end();
        });
    for (auto& child : over.children) {
        auto same = std::ranges::find_if(base.children, [&child](const Element& other) {
            if (IsComponent(child)) return other.name == child.name;
            const Attribute *name = child.Find("name"), *otherName = other.Find("name");
            return !IsComponent(other) && name && otherName && name->value == otherName->value;
        });
        isComponent || same == base.children.end() ? base.children.push_back(child) : LayOver(*same, child);
    }
}

Template::Template(std::string name, std::string_view xml, std::string file, Assets& assets) : _assets(assets) {
    static int depth = 0;  // templates are loaded when others use them
    struct Inside {
        Inside() { ++depth; }
        ~Inside() { --depth; }
    } inside;
    if (depth > 20) throw TemplateError(file + ": uses itself");
    Element root = TemplateParser(xml, std::move(file)).Root();
    if (!root.Find("name")) root.attributes.push_back({"name", std::move(name), root.place});
    _root = Expanded(std::move(root));
}

// Without `use` in it: what is used stands in its place.
Element Template::Expanded(Element element) const {
    for (auto& child : element.children) child = Expanded(std::move(child));
    if (element.name != "use") return element;
    const Attribute* name = element.Find("template");
    auto used = name ? _assets.Find<const Template>(name->value) : nullptr;
    if (!used) throw TemplateError(At(element.place, fmt::format("no template '{}'", name ? name->value : "")));
    std::erase_if(element.attributes, [](const Attribute& attribute) { return attribute.name == "template"; });
    Element result = used->_root;
    LayOver(result, element);
    return result;
}

// Sets the fields of one component, object or record from its element.
class FieldReader final : public FieldList {
public:
    FieldReader(const Element& element, const FieldSource& source, std::vector<std::string>& complaints)
        : _element(element), _source(source), _complaints(complaints) {}

    void Add(std::string_view name, void* value, const FieldKind& kind, bool optional) override {
        _known.push_back(name);
        if (const Attribute* attribute = _element.Find(name)) {
            FieldSource source = _source;
            source.text = attribute->value;
            return Set(value, kind, source, attribute->place);
        }
        int count = 0;
        for (auto& child : _element.children)
            if (child.name == name) {
                FieldSource source = _source;
                source.text = child.text;
                source.element = &child;
                source.index = count++;
                Set(value, kind, source, child.place);
            }
        if (count == 0 && kind.refers && !optional)
            _complaints.push_back(At(_element.place, fmt::format("{} needs '{}'", _element.name, name)));
    }

    void FindUnknown(bool children) const {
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

private:
    void Set(void* value, const FieldKind& kind, const FieldSource& source, const FilePlace& place) const {
        try {
            kind.read(source, value);
        } catch (const FieldError& error) {
            _complaints.push_back(At(place, error.what()));
        }
    }

    const Element& _element;
    const FieldSource& _source;
    std::vector<std::string>& _complaints;
    std::vector<std::string_view> _known;
};

// Makes the whole tree first, so that every reference finds what it names, then sets the fields.
class TemplateBuilder {
public:
    TemplateBuilder(Assets& assets, std::vector<std::string>& complaints) : _assets(assets), _complaints(complaints) {}

    void Make(const Element& element, Object& object) {
        Made made{element, object, nullptr};
        if (element.name == "rect")
            made.component = &object.Add(FindComponent("Rectangle"));
        else if (element.name != "object")
            _complaints.push_back(At(element.place, "expected an object, not " + element.name));
        _made.push_back(made);
        for (auto& child : element.children) {
            if (!IsComponent(child))
                Make(child, object.AddChild(NameOf(child)));
            else if (auto make = FindComponent(child.name))
                _made.push_back({child, object, &object.Add(make)});
            else
                _complaints.push_back(At(child.place, "no component " + child.name));
        }
    }

    void SetFields() {
        for (auto& made : _made) {
            FieldSource source;
            source.object = &made.object;
            source.assets = &_assets;
            source.complaints = &_complaints;
            FieldReader reader(made.element, source, _complaints);
            if (made.component) {
                made.component->Fields(reader);
                made.component->FieldsChanged();
            }
            const bool isObject = !IsComponent(made.element);
            if (isObject) {
                made.object.Fields(reader);
                made.object.transform.MarkMoved();
            }
            reader.FindUnknown(!isObject);
        }
    }

    static std::string NameOf(const Element& element) {
        const Attribute* name = element.Find("name");
        return name ? name->value : element.name;
    }

private:
    struct Made {
        const Element& element;
        Object& object;
        Component* component;
    };
    Assets& _assets;
    std::vector<std::string>& _complaints;
    std::vector<Made> _made;
};

void FieldSource::ReadRecord(void (*fields)(void* record, FieldList& list), void* record) const {
    if (!element) throw FieldError("expected an element of its own, not a text");
    FieldReader reader(*element, *this, *complaints);
    fields(record, reader);
    reader.FindUnknown(true);
}

std::unique_ptr<Object> Template::Build(std::vector<std::string>& complaints) const {
    auto object = std::make_unique<Object>(TemplateBuilder::NameOf(_root));
    TemplateBuilder builder(_assets, complaints);
    builder.Make(_root, *object);
    builder.SetFields();
    return object;
}

Object& Template::Instantiate(Object& parent) const {
    std::vector<std::string> complaints;
    auto object = Build(complaints);
    for (auto& complaint : complaints) logs::Error("{}", complaint);
    return parent.Adopt(std::move(object));
}

std::vector<std::string> Template::Check() const {
    std::vector<std::string> complaints;
    Build(complaints);
    return complaints;
}

}  // namespace engine
