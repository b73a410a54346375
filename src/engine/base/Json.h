#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

class JsonError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A value of a JSON text. Objects keep their members in order; numbers written without point or exponent are whole.
//   Json call;
//   call["name"] = "GameStatus";
//   std::string text = call.Write();
//   int time = Json::Read(reply)["time"].To<int>().value_or(-1);
class Json {
public:
    enum class Type { Null, Flag, Integer, Number, Text, List, Object };
    using List = std::vector<Json>;
    using Member = std::pair<std::string, Json>; // for (const auto& [key, value] : json.Members())
    using Object = std::vector<Member>;

    Json();
    Json(std::nullptr_t);
    Json(const Json& other);
    Json(Json&& other) noexcept;
    ~Json();
    Json& operator=(const Json& other);
    Json& operator=(Json&& other) noexcept;
    Json(std::same_as<bool> auto flag) : _value(flag) {}
    Json(std::integral auto number)
        requires(!std::same_as<decltype(number), bool>)
        : _value(int64_t(number))
    {
    }
    Json(double number);
    Json(float number); // as the shortest text of a float: 0.1f is 0.1
    Json(std::string text);
    Json(std::string_view text);
    Json(const char* text);
    Json(List items);
    Json(Object members);

    // Broken, too long or too deeply nested text throws a JsonError.
    static Json Read(std::string_view text);
    static std::optional<Json> TryRead(std::string_view text);
    enum class Style { Compact, Indented };
    std::string Write(Style style = Style::Compact) const;

    Type GetType() const { return Type(_value.index()); }
    bool IsNull() const { return GetType() == Type::Null; }
    bool IsList() const { return GetType() == Type::List; }
    bool IsObject() const { return GetType() == Type::Object; }

    // Strict: the value when it is exactly of this kind (bool, int64_t, double, std::string), else none.
    template <class T> const T* As() const& { return std::get_if<T>(&_value); }
    template <class T> const T* As() && = delete; // would point into what is gone by the next line
    // Lenient: numbers, flags and numeric texts convert into each other; what doesn't is none. Enumerations are read
    // by number.
    template <class T> std::optional<T> To() const;

    const List& Items() const&; // empty when it is no list
    List Items() &&;
    const Object& Members() const&; // empty when it is no object
    Object Members() &&;
    const Json* Find(std::string_view key) const&;
    const Json* Find(std::string_view key) && = delete;
    const Json& operator[](std::string_view key) const&; // null when missing
    Json operator[](std::string_view key) &&;
    Json& operator[](std::string_view key) &; // added when missing; a null becomes an object
    Json& Add(Json item);                     // to the end of a list; a null becomes one

    bool operator==(const Json& other) const;

private:
    std::optional<int64_t> ToInteger() const;
    std::optional<double> ToNumber() const;
    std::optional<float> ToFloat() const;
    std::optional<bool> ToFlag() const;
    std::optional<std::string> ToText() const;

    std::variant<std::monostate, bool, int64_t, double, std::string, List, Object> _value;
};

template <class T> std::optional<T> Json::To() const
{
    if constexpr (std::is_same_v<T, bool>)
        return ToFlag();
    else if constexpr (std::is_same_v<T, std::string>)
        return ToText();
    else if constexpr (std::is_same_v<T, double>)
        return ToNumber();
    else if constexpr (std::is_same_v<T, float>)
        return ToFloat();
    else if constexpr (std::is_enum_v<T>) {
        auto number = To<std::underlying_type_t<T>>();
        return number ? std::optional(T(*number)) : std::nullopt;
    } else {
        static_assert(std::is_integral_v<T>, "no JSON value converts into this type");
        auto number = ToInteger();
        return number && std::in_range<T>(*number) ? std::optional(T(*number)) : std::nullopt;
    }
}
