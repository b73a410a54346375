#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/drawing/Sprite.h"

class Material;

// A picture on a canvas: a sprite, or any texture.
class Image final : public Graphic {
public:
    enum class Filling { Whole, Horizontal, Vertical, Radial }; // from the left, from below, clockwise from the top

    Sprite* GetSprite() const { return _sprite.Get(); }
    void SetSprite(Sprite* sprite);
    void SetSprite(std::string_view name);
    void SetTexture(const Texture* texture); // instead of a sprite; must live as long
    const Material* GetMaterial() const { return _material.Get(); }
    void SetMaterial(const Material* material); // none is the usual one

    bool KeepsAspect() const { return _keepsAspect; }
    void SetKeepsAspect(bool keeps);
    void SetNativeSize(); // as large as its sprite was drawn
    float Corner() const { return _corner; }
    float CornerRadius() const override { return _corner; }
    void SetCorner(float radius); // cuts the corners round; more than half its size makes it a disc
    void SetOutline(float width, const glm::vec4& color); // around what is seen of it; width 0 is none
    float FilledShare() const { return _share; }
    void SetFilledShare(float share); // how much of it is seen, for all ways but Whole

    SizeWish SizeWished(Axis axis) const override;
    void Draw(Brush& brush) override;
    void Read(const LayoutNode& settings) override;

private:
    template <class T> void Change(T& value, const T& to)
    {
        if (value == to) return;
        value = to;
        LookChanged();
    }
    Rect Shown() const; // where the picture lies

    Ref<Sprite> _sprite;
    Ref<const Texture> _texture;
    Ref<const Material> _material;
    glm::vec4 _outlineColor{0, 0, 0, 1};
    float _corner = 0, _outline = 0, _share = 1;
    Filling _filling = Filling::Whole;
    bool _keepsAspect = false;
};
