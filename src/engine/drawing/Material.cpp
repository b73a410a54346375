/*
 * Keeps the values that a shader reads, by name. A PropertyName turns its text into a number once,
 * so that later comparisons are cheap, and MaterialValues keeps its list sorted by these numbers.
 * Material adds the shader and a bit for each keyword that is on.
 */
#include "engine/drawing/Material.h"
#include "engine/drawing/Shader.h"
#include <algorithm>
#include <string>
#include <unordered_map>

PropertyName::PropertyName(std::string_view name)
{
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    // Shared by all names and never emptied, so a number stays valid for the whole run. The count
    // so far is the next number: the first name gets 0, the second 1.
    static std::unordered_map<std::string, int, Hash, std::equal_to<>> numbers;
    auto known = numbers.find(name);
    if (known == numbers.end()) known = numbers.emplace(name, int(numbers.size())).first;
    _number = known->second;
}

MaterialValues::Value& MaterialValues::Place(PropertyName name)
{
    // Inserting at the lower bound keeps the list sorted, with one entry per name. The reference
    // returned holds only until the list changes again.
    auto place = std::lower_bound(_values.begin(), _values.end(), name,
                                  [](const Value& a, PropertyName b) { return a.name < b; });
    if (place == _values.end() || place->name != name) place = _values.insert(place, Value{name});
    return *place;
}

const MaterialValues::Value* MaterialValues::Find(PropertyName name) const
{
    for (const Value& value : _values)
        if (value.name == name) return &value;
    return nullptr;
}

void MaterialValues::SetTexture(PropertyName name, const Texture* texture)
{
    // No texture removes the whole entry, including a vector set under the same name.
    if (texture)
        Place(name).texture = texture;
    else
        Remove(name);
}

void MaterialValues::Remove(PropertyName name)
{
    std::erase_if(_values, [name](const Value& value) { return value.name == name; });
}

glm::vec4 MaterialValues::Vector(PropertyName name) const
{
    const Value* value = Find(name);
    return value ? value->value : glm::vec4(0);
}

Material::Material(std::string_view shader) : _shader(&Shader::Get(shader)) {}

void Material::SetKeyword(std::string_view keyword, bool on)
{
    unsigned bit = _shader->KeywordBit(keyword);
    _keywords = on ? _keywords | bit : _keywords & ~bit;
}

bool Material::HasKeyword(std::string_view keyword) const
{
    return _keywords & _shader->KeywordBit(keyword);
}

int Material::Queue() const
{
    return _shader->Queue();
}
