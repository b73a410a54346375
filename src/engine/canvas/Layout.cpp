/*
 * Builds trees of objects from layout files. An element's name, its list of extra components and
 * its attributes decide which registered kinds are added, so Register must come before a file that
 * uses them. BuildFile collects the file's own templates, lets a Builder make the tree below an
 * inactive helper, resolves links once all elements stand, and then moves the result to its
 * parent. New takes another way: it builds a shared template once as an original and hands out
 * clones.
 */
#include "engine/canvas/Layout.h"
#include "engine/canvas/LayoutFile.h"
#include "engine/canvas/Rectangle.h"
#include "engine/scene/Resources.h"
#include <algorithm>

namespace {
using Source = LayoutNode::Source;

// A component that files can ask for, by the element's name or by an attribute whose mere presence
// adds it.
struct Known {
    std::string element, attribute;
    const ComponentKind* kind;
};

struct Template {
    // The node below points into this file's document, so the file must live as long as the
    // template.
    std::shared_ptr<LayoutFile> file;
    pugi::xml_node node;
    Ref<Object> original; // copied by New
};
using Templates = std::map<std::string, Template, std::less<>>;

std::vector<Known>& AllKnown() // in the order in which they are added to an element
{
    // Made on first use and never destroyed, so kinds can be registered during static
    // initialisation whatever the order of the source files.
    static auto& known = *new std::vector<Known>;
    return known;
}

// The pointer holds until Register adds another kind, since the vector may then move.
const Known* FindKnown(std::string_view element)
{
    auto found =
        std::find_if(AllKnown().begin(), AllKnown().end(), [&](const Known& one) { return one.element == element; });
    return found == AllKnown().end() ? nullptr : &*found;
}

void ReadTemplates(const std::shared_ptr<LayoutFile>& file, Templates& templates)
{
    for (pugi::xml_node node : file->Root().children("template")) {
        std::string name = node.attribute("name").value();
        // Build looks for templates before components, so a template named like a component would
        // hide it. The check knows just the kinds registered by now.
        if (name.empty() || FindKnown(name)) file->Fail(node, "a template needs a name of its own");
        if (!node.first_child() || node.first_child() != node.last_child())
            file->Fail(node, "a template is one element");
        // emplace leaves an existing entry alone and says so, which is how a second template of
        // the same name is noticed.
        if (!templates.emplace(name, Template{file, node, {}}).second)
            file->Fail(node, "there is another template " + name);
    }
}

Templates& SharedTemplates()
{
    static Templates& templates = *[] {
        // If reading fails, the unfinished map is freed, the static stays unset, and the next call
        // reads again.
        auto read = std::make_unique<Templates>();
        ReadTemplates(std::make_shared<LayoutFile>(Resources::Root() + "/layouts/templates.xml"), *read);
        return read.release();
    }();
    return templates;
}

// Serves for one tree: links gather while it is built, and Link must be called once it stands. The
// templates are held by reference and must outlive the builder.
class Builder {
public:
    explicit Builder(const Templates& own) : _own(own) {}

    Object& Build(Source& source, Object* parent)
    {
        source.links = &_links;
        if (const Template* used = FindTemplate(source.node.name())) return BuildTemplate(*used, &source, parent);
        Object& object = Object::New(NameOf(source), parent);
        source.object = &object;
        AddComponents(source, object);
        LayoutNode settings(source);
        bool isActive = true;
        settings.Read("active", isActive);
        std::string layer;
        if (settings.Read("layer", layer)) object.SetLayer(LayerNumber(layer));
        object.SetActive(isActive);
        bool isSlot = false;
        // Remembered for BuildTemplate, which puts the user's children here; of several slots the
        // last one counts.
        if (settings.Read("slot", isSlot) && isSlot) _slot = object;
        source.CheckAllRead();
        BuildChildren(source, object);
        return object;
    }

    Object& BuildTemplate(const Template& used, Source* user, Object* parent)
    {
        // Counts the templates open within each other. One that contains itself would recurse
        // without end, so more than 50 levels count as that mistake.
        if (++_depth > 50) used.file->Fail(used.node, "a template contains itself");
        Source::Use use{user, used.node};
        Source outermost{*used.file, used.node.first_child(), &use, true};
        // Templates can be used inside templates. The slot of the outer one is put aside, so that
        // the inner one finds just its own.
        Ref<Object> outerSlot = _slot;
        _slot = nullptr;
        Object& object = Build(outermost, parent);
        // Without a slot the children go straight into the template's outermost object.
        Object& inside = _slot ? *_slot : object;
        // Back in place before the user's children are built, so a slot among them belongs to the
        // template around this use.
        _slot = outerSlot;
        --_depth;
        // New passes no user: there are no children to add then, and it names the object itself.
        if (user) {
            const std::string* name = user->Find("name");
            object.SetName(name ? *name : user->node.name());
            user->object = &object;
            // Waits until the template is built, because its elements can refer to the user's
            // settings through the use above.
            user->CheckAllRead();
            BuildChildren(*user, inside);
        }
        return object;
    }

    void Link()
    {
        // Runs after building, as a path may lead to an element that comes later in the file. For
        // ../title it goes to the parent and finds title there; a lone dot is the element itself.
        // A target that take refuses fails like a missing one.
        for (const Source::Link& link : _links) {
            Object* found = link.from;
            std::string_view path = link.path;
            for (; found && path.starts_with("../"); path.remove_prefix(3)) found = found->Parent();
            if (found && path != ".") found = found->Find(path);
            if (!found || !link.take(*found)) link.file->Fail(link.node, "there is no fitting element " + link.path);
        }
    }

private:
    const Template* FindTemplate(std::string_view name) const
    {
        auto own = _own.find(name);
        if (own != _own.end()) return &own->second;
        auto shared = SharedTemplates().find(name);
        return shared == SharedTemplates().end() ? nullptr : &shared->second;
    }

    static std::string NameOf(Source& source)
    {
        const std::string* name = source.Find("name");
        return name ? *name : source.node.name();
    }

    void BuildChildren(Source& source, Object& parent)
    {
        for (pugi::xml_node node : source.node.children()) {
            if (node.type() != pugi::node_element) source.file.Fail(node, "only elements can stand here");
            // Passes the use on, so that elements deep inside a template still know who uses it.
            Source child{source.file, node, source.use};
            Build(child, &parent);
        }
    }

    // Always in the order in which they were made known: graphics before the controls that steer them.
    void AddComponents(Source& source, Object& object)
    {
        const Known* own = FindKnown(source.node.name());
        if (!own) source.file.Fail(source.node, std::string("there is no element <") + source.node.name() + ">");
        LayoutNode settings(source);
        std::vector<std::string> wanted = source.AllWords("with"), names = source.Names();
        // An attribute with a dot asks for the component before it: a name such as image.corner
        // wants image.
        for (const std::string& name : names)
            if (std::size_t dot = name.find('.'); dot != name.npos) wanted.push_back(name.substr(0, dot));
        // The loop over the known kinds below would silently pass over an unknown name, so it has
        // to fail here.
        for (const std::string& name : wanted)
            if (!FindKnown(name)) settings.Fail("there is no component " + name);
        // Each element gets its rectangle first, asked for or not; the loop skips that kind so
        // that it isn't added twice.
        object.Add<Rectangle>();
        std::vector<std::pair<Component*, std::string>> components{{object.Get<Rectangle>(), "Box"}};
        for (const Known& known : AllKnown()) {
            if (known.kind == &ComponentKind::Of<Rectangle>()) continue;
            bool isAsked =
                &known == own || std::find(wanted.begin(), wanted.end(), known.element) != wanted.end() ||
                (!known.attribute.empty() && std::find(names.begin(), names.end(), known.attribute) != names.end());
            if (isAsked) components.emplace_back(&object.Add(*known.kind), known.element);
        }
        // Reading starts when all components are there, so one can find another on the same object
        // while it reads.
        for (auto& [component, name] : components) component->Read(LayoutNode(source, name));
    }

    const Templates& _own;
    std::vector<Source::Link> _links;
    Ref<Object> _slot; // where the children of a template's user go
    int _depth = 0;
};

// On the outermost element that was built from a file.
struct Origin final : Component {
    std::string file;
};

// Everything stands before anything is told that it was created.
template <class Make> Object& BuildAside(const std::string& file, Object* parent, Make make)
{
    Object& aside = Object::New("layout");
    // Inactive, so that nothing built below it is active before the tree is complete.
    aside.SetActive(false);
    try {
        Object& made = make(aside);
        made.Add<Origin>().file = file;
        made.SetParent(parent);
        // The finished object has left by now; destroying the helper earlier would take it along.
        aside.Destroy();
        return made;
    } catch (...) {
        // Takes whatever was built before the failure with it, so no half layout stays behind.
        aside.Destroy();
        throw;
    }
}
} // namespace

// Objects that are only copied stand here: active themselves, but not in the tree.
Object& Layout::Originals()
{
    static Ref<Object> originals;
    if (!originals) {
        originals = Object::New("templates");
        originals->SetActive(false);
        originals->KeepAcrossLoads();
    }
    return *originals;
}

void Layout::Register(std::string_view element, std::string_view attribute, const ComponentKind& kind)
{
    // Registering a name again swaps the kind but keeps its place and attribute. New names go to
    // the end, so the order of calls decides the order of adding and reading.
    for (Known& known : AllKnown())
        if (known.element == element) {
            known.kind = &kind;
            return;
        }
    AllKnown().push_back({std::string(element), std::string(attribute), &kind});
}

Object& Layout::Build(std::string_view name, Object* parent)
{
    return BuildFile(Resources::Root() + "/layouts/" + std::string(name) + ".xml", parent);
}

Object& Layout::BuildFile(const std::string& path, Object* parent)
{
    auto file = std::make_shared<LayoutFile>(path);
    Templates own;
    ReadTemplates(file, own);
    pugi::xml_node element;
    for (pugi::xml_node node : file->Root().children()) {
        // Templates can stand anywhere beside the one element; they were collected above.
        if (std::string_view(node.name()) == "template") continue;
        if (element) file->Fail(node, "a layout is one element");
        element = node;
    }
    if (!element) file->Fail(file->Root(), "this layout is empty");
    return BuildAside(path, parent, [&](Object& aside) -> Object& {
        Builder builder(own);
        Source source{*file, element};
        Object& made = builder.Build(source, &aside);
        // Still below the helper, so a link's path can't lead into the tree of the future parent.
        builder.Link();
        return made;
    });
}

std::string Layout::FileOf(const Object& element)
{
    // Objects from New carry no Origin of their own, so theirs comes from the layout they are put
    // into.
    const Origin* origin = element.GetAbove<Origin>();
    return origin ? origin->file : "no layout";
}

Object& Layout::New(std::string_view templateName, Object* parent)
{
    auto found = SharedTemplates().find(templateName);
    if (found == SharedTemplates().end()) throw std::runtime_error("There is no template " + std::string(templateName));
    Template& used = found->second;
    // Built at the first request and copied from then on.
    if (!used.original) {
        // Just shared templates count here; those in a layout file are known to that file alone.
        Builder builder(SharedTemplates());
        used.original = builder.BuildTemplate(used, nullptr, &Originals());
        used.original->SetName(std::string(templateName));
        builder.Link();
    }
    return used.original->Clone(parent);
}
