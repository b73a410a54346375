/*
 * Reads JSON text into Json values, prints them and converts between their types. Read lets
 * nlohmann's parser call Builder, which keeps a stack of the open lists and objects and puts each
 * finished value into the one around it; Write walks the value recursively with Printer. Reading
 * accessors answer a wrong type with an empty container, null or nothing. The operator[] for
 * changing and Add instead turn null into a container and throw a JsonError on other types.
 */
#include "engine/base/Json.h"
#include "engine/base/NumberText.h"
#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <unordered_map>

namespace {
constexpr std::size_t longestText = 64 << 20;
// Bounds the stack of Builder, and with it how deep Printer recurses into a value that was read.
constexpr std::size_t deepestNesting = 200;

// A repeated key keeps its first place and its last value.
Json::Object WithoutRepeats(Json::Object members)
{
    Json::Object kept;
    // Needed for more than speed: places holds views into the keys in kept, and a short key lies
    // inside its string object, so growing would leave them dangling.
    kept.reserve(members.size());
    std::unordered_map<std::string_view, std::size_t> places;
    for (auto& [key, value] : members) {
        if (auto known = places.find(key); known != places.end()) {
            // {"a":1,"b":2,"a":3} becomes a = 3, b = 2.
            kept[known->second].second = std::move(value);
            continue;
        }
        kept.emplace_back(std::move(key), std::move(value));
        // The view is of the key in kept, as the one in members has been moved from.
        places.emplace(kept.back().first, kept.size() - 1);
    }
    return kept;
}

// Builds the value from what the parser meets.
class Builder : public nlohmann::json_sax<nlohmann::json> {
public:
    Json result;

    bool null() override { return Put({}); }
    bool boolean(bool flag) override { return Put(flag); }
    bool number_integer(number_integer_t number) override { return Put(number); }
    bool number_unsigned(number_unsigned_t number) override
    {
        // From 2^63 on a number doesn't fit an int64_t and becomes a double, which may lose its
        // last digits.
        return number > uint64_t(INT64_MAX) ? Put(double(number)) : Put(number);
    }
    bool number_float(number_float_t number, const string_t&) override { return Put(number); }
    bool string(string_t& text) override { return Put(std::move(text)); }
    bool binary(binary_t&) override { return false; }

    bool start_object(std::size_t) override { return Open(); }
    // The name waits in its level until Put takes it along with the value.
    bool key(string_t& name) override { return _open.back().key = std::move(name), true; }
    // Close takes the object off the stack before Put runs, so the finished value lands in the
    // level around it.
    bool end_object() override { return Put(WithoutRepeats(Close().members)); }
    bool start_array(std::size_t) override { return Open(); }
    bool end_array() override
    {
        Json::List items;
        for (auto& [key, value] : Close().members) items.push_back(std::move(value));
        return Put(std::move(items));
    }
    bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception& failure) override
    {
        // Throws instead of returning false, so Read never hands out a half-built value.
        throw JsonError(failure.what());
    }

private:
    struct Level {
        Json::Object members; // of a list without keys
        std::string key;
    };

    bool Open()
    {
        // Level 200 still opens, the next one throws.
        if (_open.size() == deepestNesting) throw JsonError("JSON text nested too deeply");
        _open.emplace_back();
        return true;
    }
    Level Close()
    {
        Level closed = std::move(_open.back());
        _open.pop_back();
        return closed;
    }
    bool Put(Json value)
    {
        // With nothing open this is the outermost value, the result itself.
        if (_open.empty())
            result = std::move(value);
        else
            _open.back().members.emplace_back(std::move(_open.back().key), std::move(value));
        return true;
    }

    std::vector<Level> _open;
};

class Printer {
public:
    explicit Printer(Json::Style style) : _isIndented(style == Json::Style::Indented) {}
    std::string text;

    void Print(const Json& value)
    {
        switch (value.GetType()) {
        case Json::Type::Null:
            text += "null";
            break;
        case Json::Type::Flag:
            text += *value.As<bool>() ? "true" : "false";
            break;
        case Json::Type::Integer:
            text += std::to_string(*value.As<int64_t>());
            break;
        case Json::Type::Number:
            PrintNumber(*value.As<double>());
            break;
        case Json::Type::Text:
            PrintText(*value.As<std::string>());
            break;
        case Json::Type::List:
            PrintAll('[', value.Items(), ']', [this](const Json& item) { Print(item); });
            break;
        case Json::Type::Object:
            PrintAll('{', value.Members(), '}', [this](const Json::Member& member) {
                PrintText(member.first);
                text += _isIndented ? ": " : ":";
                Print(member.second);
            });
        }
    }

private:
    void PrintNumber(double number)
    {
        // JSON has no way to write infinity or NaN.
        if (!std::isfinite(number)) {
            text += "null";
            return;
        }
        std::string written = NumberText::WriteExact(number);
        text += written;
        // Marks a whole number as a double: 2 is written as 2.0 and so comes back as a Number, not
        // an Integer.
        if (written.find_first_of(".E") == written.npos) text += ".0";
    }

    void PrintText(const std::string& value)
    {
        // Bytes of 128 and more fail whether char is signed (below the space) or not (above 126),
        // so only plain ASCII takes the short way.
        auto isPlain = [](char letter) { return letter >= ' ' && letter < 127 && letter != '"' && letter != '\\'; };
        if (std::all_of(value.begin(), value.end(), isPlain)) {
            text.append("\"").append(value).append("\"");
            return;
        }
        // Leaves valid UTF-8 as it is, and puts the replacement character for broken bytes where
        // dump would otherwise throw.
        text += nlohmann::json(value).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
    }

    template <class All> void PrintAll(char start, const All& all, char end, auto print)
    {
        text += start;
        ++_depth;
        for (const auto& one : all) {
            // Compares addresses, not values: only the first item goes without a comma, even when
            // later ones equal it.
            if (&one != &all.front()) text += ',';
            BreakLine();
            print(one);
        }
        --_depth;
        // After the depth went down, so the closing bracket stands under the line that opened it.
        // An empty list stays [] when indented too.
        if (!all.empty()) BreakLine();
        text += end;
    }

    void BreakLine()
    {
        if (_isIndented) text.append("\n").append(_depth * 4, ' ');
    }

    bool _isIndented;
    std::size_t _depth = 0;
};
} // namespace

// Here rather than in the header: each of hundreds of sources would compile them again.
Json::Json() = default;
Json::Json(std::nullptr_t) {}
Json::Json(const Json& other) = default;
Json::Json(Json&& other) noexcept = default;
Json::~Json() = default;
Json& Json::operator=(const Json& other) = default;
Json& Json::operator=(Json&& other) noexcept = default;
Json::Json(double number) : _value(number) {}
Json::Json(std::string text) : _value(std::move(text)) {}
Json::Json(std::string_view text) : _value(std::string(text)) {}
Json::Json(const char* text) : _value(std::string(text)) {}
Json::Json(List items) : _value(std::move(items)) {}
Json::Json(Object members) : _value(std::move(members)) {}
// Goes by way of the decimal text, since plain widening would turn 0.1f into 0.10000000149011612.
// What can't be read back is widened after all.
Json::Json(float number) : Json(NumberText::ReadDouble(NumberText::WriteExact(number)).value_or(number)) {}

Json Json::Read(std::string_view text)
{
    if (text.size() > longestText) throw JsonError("JSON text too long");
    Builder builder;
    // The result needn't be looked at, as Builder throws on a parse error. Text after the value
    // counts as one too.
    nlohmann::json::sax_parse(text.begin(), text.end(), &builder);
    return std::move(builder.result);
}

std::optional<Json> Json::TryRead(std::string_view text)
{
    try {
        // Other exceptions, such as running out of memory, still reach the caller.
        return Read(text);
    } catch (const JsonError&) {
        return {};
    }
}

std::string Json::Write(Style style) const
{
    Printer printer(style);
    printer.Print(*this);
    return std::move(printer.text);
}

const Json::List& Json::Items() const&
{
    // Static, so the reference stays good after the call.
    static const List none;
    const List* items = As<List>();
    return items ? *items : none;
}

Json::List Json::Items() &&
{
    // Calls the const& form, since *this has a name here, and copies the list. A loop over the
    // items of a temporary thus doesn't outlive them.
    return Items();
}

const Json::Object& Json::Members() const&
{
    static const Object none;
    const Object* members = As<Object>();
    return members ? *members : none;
}

Json::Object Json::Members() &&
{
    return Members();
}

const Json* Json::Find(std::string_view key) const&
{
    // Searches from the front, so the time grows with the number of members. The pointer holds
    // only while the object stays unchanged.
    for (const auto& [name, value] : Members())
        if (name == key) return &value;
    return nullptr;
}

const Json& Json::operator[](std::string_view key) const&
{
    static const Json null;
    const Json* found = Find(key);
    return found ? *found : null;
}

Json Json::operator[](std::string_view key) &&
{
    // Without as_const this would pick the form for changing, which adds a missing key or throws.
    return std::as_const(*this)[key];
}

Json& Json::operator[](std::string_view key) &
{
    if (IsNull()) _value = Object();
    if (!IsObject()) throw JsonError("only an object has members");
    // The cast is allowed because this object isn't const; Find merely returns it so.
    if (const Json* found = Find(key)) return const_cast<Json&>(*found);
    // The reference holds until another member is added, which may move them all.
    return std::get<Object>(_value).emplace_back(std::string(key), Json()).second;
}

Json& Json::Add(Json item)
{
    if (IsNull()) _value = List();
    if (!IsList()) throw JsonError("only a list has items");
    return std::get<List>(_value).emplace_back(std::move(item));
}

bool Json::operator==(const Json& other) const
{
    // The type counts as well: the Integer 1 does not equal the Number 1.0.
    return _value == other._value;
}

std::optional<int64_t> Json::ToInteger() const
{
    if (auto flag = As<bool>()) return *flag;
    if (auto number = As<int64_t>()) return *number;
    if (auto text = As<std::string>()) return NumberText::ReadInteger(*text);
    auto number = As<double>();
    // Written as "not below" so that NaN is refused too. From 2^63 on the conversion would
    // overflow.
    if (!number || !(std::abs(*number) < 0x1p63)) return {};
    // Halves go to even in the usual rounding mode: 2.5 gives 2, 3.5 gives 4.
    return int64_t(std::nearbyint(*number));
}

std::optional<double> Json::ToNumber() const
{
    if (auto number = As<double>()) return *number;
    // Text has to be taken before ToInteger, which would read it as an integer. What is left for
    // that is flags and integers, and true gives 1.
    if (auto text = As<std::string>()) return NumberText::ReadDouble(*text, NumberText::Groups::Accepted);
    auto number = ToInteger();
    return number ? std::optional(double(*number)) : std::nullopt;
}

std::optional<float> Json::ToFloat() const
{
    // Read straight as a float, as going through a double would round twice.
    if (auto text = As<std::string>()) return NumberText::ReadFloat(*text, NumberText::Groups::Accepted);
    auto number = ToNumber();
    // 1e39 is finite as a double but not as a float, and gives nothing.
    return number && std::isfinite(float(*number)) ? std::optional(float(*number)) : std::nullopt;
}

std::optional<bool> Json::ToFlag() const
{
    if (auto text = As<std::string>()) return NumberText::ReadFlag(*text);
    auto number = ToNumber();
    // Whatever isn't 0 is true, 0.5 included.
    return number ? std::optional(*number != 0) : std::nullopt;
}

std::optional<std::string> Json::ToText() const
{
    if (auto text = As<std::string>()) return *text;
    // With a capital, unlike the true and false that Write prints. Null, lists and objects give no
    // text.
    if (auto flag = As<bool>()) return *flag ? "True" : "False";
    if (auto number = As<int64_t>()) return std::to_string(*number);
    if (auto number = As<double>()) return NumberText::Write(*number);
    return {};
}
