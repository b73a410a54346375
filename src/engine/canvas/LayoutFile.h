#pragma once
#include "engine/base/Curve.h"
#include "engine/canvas/LayoutNode.h"
#include <map>
#include <memory>
#include <pugixml.hpp>

// An XML file of the interface, which knows its lines.
class LayoutFile {
public:
    explicit LayoutFile(const std::string& path); // throws when it can't be read

    pugi::xml_node Root() const { return _document.document_element(); }
    // The text of an element, "0 1  0.4 -1": times with the value at each, in order.
    Curve ReadCurve(pugi::xml_node at) const;
    [[noreturn]] void Fail(pugi::xml_node at, const std::string& why) const;

private:
    std::string _path, _text;
    pugi::xml_document _document;
};

// The attributes of one element while it is built.
struct LayoutNode::Source {
    struct Link {
        Object* from;
        std::string path;
        std::function<bool(Object&)> take;
        const LayoutFile* file;
        pugi::xml_node node;
    };
    // Within a template, "{name}" stands for an attribute of the element that uses it, or for the template's own value.
    struct Use {
        Source* element; // none when code makes the template
        pugi::xml_node defaults;
    };

    const LayoutFile& file;
    pugi::xml_node node;
    const Use* use = nullptr;
    bool isOutermost = false; // of its template: it also takes the attributes of the using element that aren't its own
    Object* object = nullptr;
    std::vector<Link>* links = nullptr;
    std::vector<std::string> read{};
    std::map<std::string, std::string, std::less<>> filled{};

    const std::string* Find(std::string_view name);
    void CheckAllRead() const;
    std::vector<std::string> Names() const;                   // of all attributes it takes
    std::vector<std::string> AllWords(std::string_view name); // its own and the user's together
    bool TakesFromUser(std::string_view name) const;
    std::string Filled(std::string_view value) const;
};
