#pragma once
#include "engine/base/Ref.h"
#include "engine/drawing/Texture.h"
#include <string_view>
#include <vector>

class Shader;

// The name of a value that shaders read ("_Color"); short to compare.
class PropertyName {
public:
    PropertyName(std::string_view name);
    PropertyName(const char* name) : PropertyName(std::string_view(name)) {}
    friend auto operator<=>(PropertyName, PropertyName) = default;

private:
    int _number;
};

// Values for a shader by name. Reading one that isn't set gives 0, or no texture.
class MaterialValues {
public:
    void SetFloat(PropertyName name, float value) { Place(name).value = glm::vec4(value, 0, 0, 0); }
    void SetVector(PropertyName name, const glm::vec4& value) { Place(name).value = value; }
    void SetColor(PropertyName name, const glm::vec4& value) { SetVector(name, value); }
    void SetTexture(PropertyName name, const Texture* texture);
    void Remove(PropertyName name); // the shader reads its own default again
    void Clear() { _values.clear(); }

    bool Has(PropertyName name) const { return Find(name); }
    float Float(PropertyName name) const { return Vector(name).x; }
    glm::vec4 Vector(PropertyName name) const;
    glm::vec4 Color(PropertyName name) const { return Vector(name); }

private:
    friend class ShaderProgram;
    struct Value {
        PropertyName name;
        glm::vec4 value{0};
        Ref<const Texture> texture;
    };
    Value& Place(PropertyName name);
    const Value* Find(PropertyName name) const;
    std::vector<Value> _values; // sorted by name
};

// How a surface looks: a shader and its values. Shared by all who use it; copy it for an own one. Small differences of
// one renderer are MaterialValues there, not a material more.
class Material : public Referable, public MaterialValues {
public:
    explicit Material(Shader& shader) : _shader(&shader) {}
    explicit Material(std::string_view shader); // by name

    void SetKeyword(std::string_view keyword, bool on); // a switch that the shader knows
    bool HasKeyword(std::string_view keyword) const;

    // When it is drawn, as its shader says: lower numbers first; from 2500 on, far things before near ones.
    int Queue() const;

private:
    friend class Shader;
    Shader* _shader; // lives as long as the program
    unsigned _keywords = 0;
};
