#pragma once
#include "engine/drawing/GpuName.h"
#include "engine/drawing/Material.h"
#include <cstdint>
#include <glm/glm.hpp>
#include <span>
#include <vector>

class RenderTarget;

// Draws flat things in their order: images, texts, shapes of the interface. What looks the same and follows each other
// goes out as one batch. Positions are pixels from the lower left, unless a matrix says otherwise.
class Painter {
public:
    struct Vertex {
        glm::vec2 position;
        glm::vec2 uv;               // in the texture, from its lower left
        glm::vec2 second;           // for the material: a second texture position, a width…
        uint32_t color = ~0u;       // glm::packUnorm4x8(colour), which clamps it to 0..1
        uint32_t secondColor = ~0u; // multiplies it too, unless the material makes more of it
        glm::vec4 third{0};         // these are for the material alone
        uint32_t thirdColor = 0, fourthColor = 0;
    };

    // Nothing is drawn outside of it. In pixels of the target, upper bounds exclusive.
    struct Clip {
        int left = 0, bottom = 0, right = 1 << 20, top = 1 << 20;
        bool IsEmpty() const { return right <= left || top <= bottom; }
        bool operator==(const Clip&) const = default;
    };

    // Masks of any shape, in levels: what is drawn with Raise adds a level where the texture isn't clear, Lower takes
    // it away again (draw the same shape at the same place). Neither can be seen.
    enum class Stencil : uint8_t { Show, Raise, Lower };

    struct Look {
        const Texture* texture = nullptr;   // none is white
        const Material* material = nullptr; // none shows the texture times both colours, or masks by its alpha
        Clip clip;
        int level = 0; // shown only where just so many masks lie over each other; for Raise and Lower: before them
        Stencil stencil = Stencil::Show;
        bool operator==(const Look&) const = default;
    };

    Painter();
    ~Painter();

    // Texture and materials must live until End.
    void Begin(RenderTarget& target);
    void SetMatrix(const glm::mat4& toClip); // for what follows: from the vertices' positions to the screen's -1..1
    void SetPixels();                        // pixels again
    void Triangles(const Look& look, std::span<const Vertex> vertices, std::span<const uint16_t> corners);
    // Four vertices each, in a ring: lower left, upper left, upper right, lower right.
    void Quads(const Look& look, std::span<const Vertex> vertices);
    void Rectangle(const Look& look, const glm::vec2& low, const glm::vec2& high, const glm::vec4& color,
                   const glm::vec2& uvLow = glm::vec2(0), const glm::vec2& uvHigh = glm::vec2(1));
    void End(); // draws it all

private:
    struct Batch {
        Look look;
        int matrix;
        std::size_t first, count; // corners
    };
    Batch& BatchFor(const Look& look);
    void Send();
    void Draw(const Batch& batch);

    RenderTarget* _target = nullptr;
    std::vector<glm::mat4> _matrices;
    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _corners;
    std::vector<Batch> _batches;
    Material _plain, _mask;
    MaterialValues _texture; // of the batch being drawn
    GpuName _layout{GpuName::Kind::Vertices};
    GpuName _vertexBuffer{GpuName::Kind::Buffer}, _cornerBuffer{GpuName::Kind::Buffer};
};
