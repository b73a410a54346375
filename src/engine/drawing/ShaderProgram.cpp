/*
 * Builds a program from one source text that holds both stages, and sets its values for drawing.
 * The constructor links it and then lists its uniforms with their defaults. Use looks each of them
 * up in up to three sets of values and sends numbers that differ from the last ones sent. After a
 * failure the program is freed, so it isn't usable, and HasFailed tells this from one that has
 * merely lost its GPU name.
 */
#include "engine/drawing/ShaderProgram.h"
#include "engine/base/Log.h"
#include "engine/drawing/ShaderFrame.h"
#include <epoxy/gl.h>
#include <glm/gtc/type_ptr.hpp>

ShaderProgram::ShaderProgram(const std::string& name, const std::string& source)
{
    _hasFailed = !Link(name, source);
    if (_hasFailed)
        _program.Free();
    else
        FindUniforms();
}

bool ShaderProgram::Link(const std::string& name, const std::string& source)
{
    // The #version line must come before everything else, so it goes in front of the source, which
    // may already begin with keyword defines. The stage's define picks its part of the text.
    if (!Compile(GL_VERTEX_SHADER, name, "#version 330 core\n#define VERTEX\n" + source)) return false;
    if (!Compile(GL_FRAGMENT_SHADER, name, "#version 330 core\n#define FRAGMENT\n" + source)) return false;
    glLinkProgram(_program.Get());
    GLint isLinked = 0;
    glGetProgramiv(_program.Get(), GL_LINK_STATUS, &isLinked);
    if (isLinked) return true;
    char reason[2000] = "";
    glGetProgramInfoLog(_program.Get(), sizeof reason, nullptr, reason);
    Log::Error("The shader " + name + " can't be linked: " + reason);
    return false;
}

bool ShaderProgram::Compile(unsigned stage, const std::string& name, const std::string& source)
{
    unsigned shader = glCreateShader(stage);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint isCompiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &isCompiled);
    if (isCompiled) {
        glAttachShader(_program.Get(), shader);
    } else {
        char reason[2000] = "";
        glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
        Log::Error("The shader " + name + " can't be compiled: " + reason);
    }
    glDeleteShader(shader); // as soon as the program lets it go
    return isCompiled;
}

void ShaderProgram::FindUniforms()
{
    unsigned program = _program.Get();
    // glUniform calls below act on the program in use.
    glUseProgram(program);
    GLint count = 0;
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    int units = 0;
    for (GLint i = 0; i < count; ++i) {
        char name[100];
        GLint size;
        GLenum type;
        glGetActiveUniform(program, i, sizeof name, nullptr, &size, &type, name);
        int location = glGetUniformLocation(program, name);
        if (location < 0) continue; // lives in the frame's block
        // Differs from object to object, so it stays out of the list and is sent without
        // comparing.
        if (std::string_view(name) == "ToWorld") {
            _toWorld = location;
            continue;
        }
        // The shadow map has a fixed unit of its own, so it takes none of those counted here.
        if (type == GL_SAMPLER_2D_SHADOW) {
            glUniform1i(location, ShaderFrame::shadowUnit);
            continue;
        }
        Uniform uniform{name, location, 0, glm::vec4(0), glm::vec4(0), -1};
        switch (type) {
        case GL_FLOAT:
            uniform.components = 1;
            break;
        case GL_FLOAT_VEC2:
            uniform.components = 2;
            break;
        case GL_FLOAT_VEC3:
            uniform.components = 3;
            break;
        case GL_FLOAT_VEC4:
            uniform.components = 4;
            break;
        default:
            // What isn't a float or a vector of floats counts as a texture. Two of them get units
            // 0 and 1, and keep them for good, so the unit is set just once.
            uniform.unit = units++;
            glUniform1i(location, uniform.unit);
            break;
        }
        // A fresh program holds the defaults written in the shader. They are read back here for
        // materials that don't set the value.
        if (uniform.components) glGetUniformfv(program, location, glm::value_ptr(uniform.byDefault));
        uniform.now = uniform.byDefault;
        _uniforms.push_back(uniform);
    }
    ShaderFrame::Connect(program);
}

void ShaderProgram::Use(const MaterialValues& shared, const MaterialValues* own, const MaterialValues* last,
                        const glm::mat4* toWorld)
{
    glUseProgram(_program.Get());
    if (toWorld && _toWorld >= 0) glUniformMatrix4fv(_toWorld, 1, GL_FALSE, glm::value_ptr(*toWorld));
    for (Uniform& uniform : _uniforms) {
        // The first set that has the name wins: last, then own, then shared. A colour in both own
        // and shared is taken from own.
        const MaterialValues::Value* value = last ? last->Find(uniform.name) : nullptr;
        if (!value && own) value = own->Find(uniform.name);
        if (!value) value = shared.Find(uniform.name);
        if (uniform.components == 0) {
            const Texture* texture = value ? value->texture.Get() : nullptr;
            glActiveTexture(GL_TEXTURE0 + uniform.unit);
            // Bound at each use without comparing, since texture units belong to the context and
            // other programs bind theirs there too. A value without a texture also gets the white
            // one.
            glBindTexture(GL_TEXTURE_2D, texture ? texture->Name() : ShaderFrame::White().Name());
            continue;
        }
        // Without a value the default is sent again, or what the previous material set would
        // remain.
        const glm::vec4& wanted = value ? value->value : uniform.byDefault;
        // Uniform values stay with their program, so other programs can't make this memory wrong.
        if (wanted == uniform.now) continue;
        uniform.now = wanted;
        switch (uniform.components) {
        case 1:
            glUniform1fv(uniform.location, 1, glm::value_ptr(wanted));
            break;
        case 2:
            glUniform2fv(uniform.location, 1, glm::value_ptr(wanted));
            break;
        case 3:
            glUniform3fv(uniform.location, 1, glm::value_ptr(wanted));
            break;
        case 4:
            glUniform4fv(uniform.location, 1, glm::value_ptr(wanted));
            break;
        }
    }
}
