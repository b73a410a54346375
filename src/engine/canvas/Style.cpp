/*
 * Reads the style sheet on first use and answers lookups by name from it. StyleSheet::Now loads
 * the file once; Load goes through its elements from top to bottom and passes each to the reader
 * for its kind, which fills the sheet's maps and list of fonts. The lookups of Style all go
 * through Now, so whichever comes first triggers the loading. Since a line may build on earlier
 * ones, the order of the file matters.
 */
#include "engine/canvas/Style.h"
#include "engine/base/Color.h"
#include "engine/canvas/LayoutFile.h"
#include "engine/canvas/StyleSheet.h"
#include "engine/scene/Resources.h"
#include "engine/text/FontMaterial.h"

namespace {
// Looks up without making a std::string of the name, which the map's transparent comparison
// allows. The pointer leads into the map, whose entries stay put when others are added.
template <class T> const T* Find(const std::map<std::string, T, std::less<>>& all, std::string_view name)
{
    auto found = all.find(name);
    return found == all.end() ? nullptr : &found->second;
}

TextStyle ReadText(const LayoutNode& settings)
{
    TextStyle style;
    std::string size;
    // The size is read as text first to tell a share from a length: "80%" sets share to 0.8,
    // anything else is read again as a number. Without a size, neither is set.
    if (settings.Read("size", size) && size.ends_with('%')) {
        style.share = std::stof(size) / 100;
    } else if (!size.empty()) {
        settings.Read("size", style.size.emplace());
    }
    // Read into a local first, so that a setting that isn't given leaves the style's own value
    // untouched.
    if (FontWeight weight; settings.Read("weight", weight, StyleSheet::weights)) style.weight = weight;
    if (bool is; settings.Read("italic", is)) style.isItalic = is;
    if (bool is; settings.Read("underlined", is)) style.isUnderlined = is;
    settings.Read("link", style.isLink);
    if (glm::vec4 color; settings.ReadColor("color", color)) style.color = color;
    settings.Read("material", style.material);
    return style;
}

// "light dark", or with their places: "#FFE08A #EDA92F 50% #CF7F16".
void ReadFill(const LayoutNode& settings, ShapeStyle& style)
{
    std::vector<std::string> words;
    // Without a fill the colors copied from "like" stay. With one, counting starts again at zero,
    // so it replaces them rather than adding to them.
    if (!settings.ReadWords("fill", words)) return;
    style.stops = 0;
    std::array<bool, 4> isPlaced{};
    for (const std::string& word : words) {
        // A percentage belongs to the color before it, so it can't come first; there it would be
        // taken for a color.
        if (word.ends_with('%') && style.stops > 0) {
            style.fill[style.stops - 1].at = std::stof(word) / 100;
            isPlaced[style.stops - 1] = true;
            continue;
        }
        if (style.stops == int(style.fill.size())) settings.Fail("a fill has four colors at most");
        style.fill[style.stops++] = {0, settings.ColorNamed(word)};
    }
    // Colors without a place are spread evenly by their index, whatever places the others have:
    // the example above gives 0, 0.5 and 1, and four bare colors give 0, 1/3, 2/3 and 1. The first
    // is already at 0, and a single color never gets to the division.
    for (int i = 1; i < style.stops; ++i)
        if (!isPlaced[i]) style.fill[i].at = float(i) / float(style.stops - 1);
}

ShapeStyle ReadShape(const LayoutNode& settings, const StyleSheet& sheet)
{
    ShapeStyle style;
    // Copied before anything else is read, so that this shape's own settings win over those of its
    // base. The base must stand further up, as the sheet holds only what has been read so far.
    if (std::string base; settings.Read("like", base)) {
        const ShapeStyle* known = Find(sheet.shapes, base);
        if (!known) settings.Fail("there is no shape " + base + " above");
        style = *known;
    }
    settings.Read("corner", style.corner);
    std::vector<std::string> words;
    if (settings.ReadWords("round", words)) {
        // Clears all corners, also those of the base, and then each word adds two: "left top"
        // leaves only the lower right one sharp.
        style.isRound = {};
        for (const std::string& word : words) {
            if (word == "left")
                style.isRound[0] = style.isRound[1] = true;
            else if (word == "right")
                style.isRound[2] = style.isRound[3] = true;
            else if (word == "top")
                style.isRound[1] = style.isRound[2] = true;
            else if (word == "bottom")
                style.isRound[0] = style.isRound[3] = true;
            else
                settings.Fail("round can't be \"" + word + "\"");
        }
    }
    ReadFill(settings, style);
    settings.Read("fill-across", style.fillsAcross);
    settings.ReadColor("line", style.line);
    settings.Read("line-width", style.lineWidth);
    settings.ReadColor("light", style.light);
    settings.ReadColor("shade", style.shade);
    settings.Read("edge-width", style.edgeWidth);
    settings.ReadColor("foot", style.foot);
    settings.Read("foot-height", style.footHeight);
    settings.ReadColor("shadow", style.shadow);
    settings.Read("shadow-softness", style.shadowSoftness);
    settings.Read("shadow-offset", style.shadowOffset);
    return style;
}

void ReadFont(const LayoutNode& settings, StyleSheet& sheet)
{
    StyleSheet::FontFile font;
    settings.Read("weight", font.weight, StyleSheet::weights);
    settings.Read("italic", font.isItalic);
    settings.Read("file", font.path);
    settings.Read("index", font.index);
    settings.Read("package", font.package);
    // Fonts go into a list and not into a map by name, so several may share a weight.
    sheet.fonts.push_back(std::move(font));
}

void Load(StyleSheet& sheet)
{
    LayoutFile file(Resources::Root() + "/style.xml");
    for (pugi::xml_node node : file.Root().children()) {
        LayoutNode::Source source{file, node};
        LayoutNode settings(source);
        std::string name, kind = node.name();
        settings.Read("name", name);
        if (kind == "color")
            settings.ReadColor("value", sheet.colors[name]);
        else if (kind == "length")
            settings.Read("value", sheet.lengths[name]);
        else if (kind == "text")
            sheet.texts[name] = ReadText(settings);
        else if (kind == "shape")
            sheet.shapes[name] = ReadShape(settings, sheet);
        else if (kind == "material")
            sheet.materials[name] = std::make_unique<FontMaterial>(name, FontMaterial::Read(settings));
        else if (kind == "font")
            ReadFont(settings, sheet);
        else
            settings.Fail("the style sheet knows no <" + kind + ">");
        source.CheckAllRead();
    }
}
} // namespace

const std::initializer_list<std::pair<std::string_view, FontWeight>> StyleSheet::weights{
    {"regular", FontWeight::Regular}, {"bold", FontWeight::Bold}, {"black", FontWeight::Black}};

// While it is read, its later lines already use the earlier ones.
StyleSheet& StyleSheet::Now()
{
    // Never destroyed, so pointers into the sheet hold until the program ends.
    static StyleSheet& sheet = *new StyleSheet;
    static bool isLoaded = false;
    if (!isLoaded) {
        // Set before loading, as lookups made while the file is read come back here: they get the
        // partly filled sheet instead of starting to load again.
        isLoaded = true;
        Load(sheet);
    }
    return sheet;
}

// The sheet's names go first; only what it doesn't know is read as a color in its own right.
std::optional<glm::vec4> Style::Color(std::string_view name)
{
    if (const glm::vec4* named = Find(StyleSheet::Now().colors, name)) return *named;
    return Color::Read(name);
}

std::optional<float> Style::Length(std::string_view name)
{
    const float* length = Find(StyleSheet::Now().lengths, name);
    return length ? std::optional(*length) : std::nullopt;
}

// Null when there is no such style. The pointer stays valid, as entries are neither removed nor
// moved after loading.
const TextStyle* Style::Text(std::string_view name)
{
    return Find(StyleSheet::Now().texts, name);
}

const ShapeStyle* Style::Shape(std::string_view name)
{
    return Find(StyleSheet::Now().shapes, name);
}
