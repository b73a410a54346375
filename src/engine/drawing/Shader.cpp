/*
 * Reads a shader's file into one source text and its drawing settings, and compiles a variant for
 * a set of keywords when it is first asked for. Use takes the material's shader, gets the variant
 * from Program, sets blending, depth and culling, and leaves the values to ShaderProgram. A
 * missing file leaves the source empty, for which Program gives null and Use false.
 */
#include "engine/drawing/Shader.h"
#include "engine/base/Log.h"
#include "engine/drawing/ShaderProgram.h"
#include "engine/scene/Resources.h"
#include <algorithm>
#include <epoxy/gl.h>
#include <fstream>
#include <map>
#include <sstream>

Shader& Shader::Get(std::string_view name)
{
    // A missing shader is kept as well, so its warning isn't repeated at the next Get.
    static std::map<std::string, std::unique_ptr<Shader>, std::less<>> shaders;
    auto known = shaders.find(name);
    if (known == shaders.end()) known = shaders.emplace(name, new Shader(std::string(name))).first;
    return *known->second;
}

Shader::Shader(std::string name) : _name(std::move(name))
{
    std::ifstream file(Resources::Root() + "/shaders/" + _name + ".glsl");
    if (!file) Log::Warning("There is no shader " + _name);
    for (std::string line; std::getline(file, line);) ReadLine(line);
}

Shader::~Shader() = default;

void Shader::ReadLine(const std::string& line)
{
    std::istringstream words(line);
    std::string word, kind, value;
    words >> word >> kind;
    if (word == "#include") {
        std::string name = kind.substr(1, kind.size() - 2);
        std::ifstream file(Resources::Root() + "/shaders/" + name);
        if (!file) Log::Warning("The shader " + _name + " includes " + name + ", which isn't there");
        for (std::string included; std::getline(file, included);) ReadLine(included);
        return;
    }
    if (word != "#pragma") {
        _source += line + '\n';
        return;
    }
    _source += '\n';
    while (words >> value) {
        if (kind == "keywords")
            _keywords.push_back(value);
        else if (kind == "queue")
            _queue = std::stoi(value);
        else if (kind == "blend")
            _blend = value == "alpha" ? Blend::Alpha : value == "add" ? Blend::Add : Blend::None;
        else if (kind == "depth")
            _depth = value == "write" ? Depth::Write : value == "test" ? Depth::Test : Depth::Off;
        else if (kind == "cull")
            _cullsBack = value == "back";
    }
}

unsigned Shader::KeywordBit(std::string_view keyword) const
{
    auto place = std::find(_keywords.begin(), _keywords.end(), keyword);
    // The place in the list is the bit: with keywords A B, A is 1 and B is 2. An unsigned has room
    // for 32.
    return place == _keywords.end() ? 0 : 1u << (place - _keywords.begin());
}

ShaderProgram* Shader::Program(unsigned keywords)
{
    if (_source.empty() || !GpuName::CanDraw()) return nullptr;
    // A failed variant stays in the list, so it isn't compiled and logged again at the next draw.
    for (auto& [mask, program] : _programs)
        if (mask == keywords && (program->HasFailed() || program->IsUsable()))
            return program->IsUsable() ? program.get() : nullptr;
    std::string switches;
    for (std::size_t i = 0; i < _keywords.size(); ++i)
        if (keywords & (1u << i)) switches += "#define " + _keywords[i] + "\n";
    std::erase_if(_programs, [keywords](auto& one) { return one.first == keywords; }); // belonged to a closed window
    _programs.emplace_back(keywords, std::make_unique<ShaderProgram>(_name, switches + _source));
    // The new variant has either failed or is usable, so this second call ends in the loop above.
    return Program(keywords);
}

bool Shader::Use(const Material& material, const MaterialValues* own, const MaterialValues* last,
                 const glm::mat4* toWorld)
{
    Shader* shader = material._shader;
    ShaderProgram* program = shader->Program(material._keywords);
    if (!program) return false;
    if (shader->_blend == Blend::None)
        glDisable(GL_BLEND);
    else
        glEnable(GL_BLEND);
    // Colours come multiplied by alpha, hence GL_ONE for the source. Alpha lets through one minus
    // alpha of what is behind, Add keeps all of it.
    glBlendFunc(GL_ONE, shader->_blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
    if (shader->_depth == Depth::Off)
        glDisable(GL_DEPTH_TEST);
    else
        glEnable(GL_DEPTH_TEST);
    // This stays off after a shader that doesn't write depth, so whoever clears depth has to turn
    // it on first.
    glDepthMask(shader->_depth == Depth::Write);
    if (shader->_cullsBack)
        glEnable(GL_CULL_FACE);
    else
        glDisable(GL_CULL_FACE);
    program->Use(material, own, last, toWorld);
    return true;
}
