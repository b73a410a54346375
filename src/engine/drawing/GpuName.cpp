/*
 * Makes OpenGL names on demand and tells whether one still holds. Opened windows are counted, and
 * each name remembers the count at which it was made; Get and Free both go by IsMade, which
 * compares the two.
 */
#include "engine/drawing/GpuName.h"
#include <epoxy/gl.h>

namespace {
int windows = 0; // opened so far
bool isOpen = false;
} // namespace

bool GpuName::CanDraw()
{
    return isOpen;
}

int GpuName::Windows()
{
    return windows;
}

void GpuName::WindowOpened()
{
    ++windows;
    isOpen = true;
}

void GpuName::WindowClosed()
{
    isOpen = false;
}

bool GpuName::IsMade() const
{
    return _name && isOpen && _window == windows;
}

unsigned GpuName::Get()
{
    // A name left from an earlier window falls through and is replaced by a new one; without a
    // window the result is 0.
    if (IsMade() || !isOpen) return IsMade() ? _name : 0;
    _window = windows;
    switch (_kind) {
    case Kind::Texture:
        glGenTextures(1, &_name);
        break;
    case Kind::Buffer:
        glGenBuffers(1, &_name);
        break;
    case Kind::Vertices:
        glGenVertexArrays(1, &_name);
        break;
    case Kind::Frame:
        glGenFramebuffers(1, &_name);
        break;
    case Kind::Surface:
        glGenRenderbuffers(1, &_name);
        break;
    case Kind::Program:
        _name = glCreateProgram();
        break;
    }
    return _name;
}

void GpuName::Free()
{
    // A name from a closed window is only forgotten: its number may by now belong to something
    // else in the present window, which deleting would destroy.
    if (IsMade()) {
        switch (_kind) {
        case Kind::Texture:
            glDeleteTextures(1, &_name);
            break;
        case Kind::Buffer:
            glDeleteBuffers(1, &_name);
            break;
        case Kind::Vertices:
            glDeleteVertexArrays(1, &_name);
            break;
        case Kind::Frame:
            glDeleteFramebuffers(1, &_name);
            break;
        case Kind::Surface:
            glDeleteRenderbuffers(1, &_name);
            break;
        case Kind::Program:
            glDeleteProgram(_name);
            break;
        }
    }
    _name = 0;
}
