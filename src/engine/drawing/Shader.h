#pragma once
#include "engine/drawing/Material.h"
#include <array>
#include <memory>
#include <string>
#include <vector>

class ShaderProgram;

// How surfaces are computed: a file in art/shaders. Both stages stand in it, below #ifdef VERTEX and #ifdef FRAGMENT;
// #include takes another file in, and these lines set how it draws:
//   #pragma queue 3000        solid 2000, clear 3000
//   #pragma blend alpha       or none, add
//   #pragma depth test        hidden by what stands before it; write: also hides others; off: neither
//   #pragma cull back         or none
//   #pragma keywords A B      switches of the materials, defined where they are on
class Shader {
public:
    enum class Blend { None, Alpha, Add };
    enum class Depth { Write, Test, Off };

    // By its file's name without ending. A missing one is a warning, and draws nothing.
    static Shader& Get(std::string_view name);

    // Compiles it, which takes a moment, before it is first seen.
    void Prepare() { Program(0); }

    const std::string& Name() const { return _name; }
    int Queue() const { return _queue; }
    unsigned KeywordBit(std::string_view keyword) const; // 0 when it doesn't know the keyword

    // For the drawing classes: sets blending, depth and culling, and all values; the later ones hold. False when there
    // is nothing to draw with.
    static bool Use(const Material& material, const MaterialValues* own = nullptr, const MaterialValues* last = nullptr,
                    const glm::mat4* toWorld = nullptr);

    ~Shader();

private:
    explicit Shader(std::string name);
    void ReadLine(const std::string& line);
    ShaderProgram* Program(unsigned keywords);

    std::string _name, _source;
    std::vector<std::string> _keywords;
    int _queue = 2000;
    Blend _blend = Blend::None;
    Depth _depth = Depth::Write;
    bool _cullsBack = false;
    std::vector<std::pair<unsigned, std::unique_ptr<ShaderProgram>>> _programs; // by keywords
};
