#pragma once
#include "engine/drawing/GpuName.h"
#include "engine/drawing/Material.h"
#include <string>
#include <vector>

// One variant of a shader, compiled. It remembers what its values are, so that only changes are sent.
class ShaderProgram {
public:
    ShaderProgram(const std::string& name, const std::string& source);
    bool HasFailed() const { return _hasFailed; }
    bool IsUsable() const { return _program.IsMade(); }
    void Use(const MaterialValues& shared, const MaterialValues* own, const MaterialValues* last,
             const glm::mat4* toWorld);

private:
    struct Uniform {
        PropertyName name;
        int location;
        int components; // 1 to 4; 0 for a texture
        glm::vec4 byDefault;
        glm::vec4 now;
        int unit;
    };
    bool Link(const std::string& name, const std::string& source);
    bool Compile(unsigned stage, const std::string& name, const std::string& source);
    void FindUniforms();

    GpuName _program{GpuName::Kind::Program};
    std::vector<Uniform> _uniforms;
    int _toWorld = -1;
    bool _hasFailed = false;
};
