#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/drawing/Texture.h"
#include "engine/scene/Tween.h"
#include "ui/elements/UIComponent.h"

class DepressButtonScale;
class DGame;
class Graphic;
class Group;
class Image;
class Label;
class TranslationComponent;

// A row of the map list: name, pack, a small picture, and whether it can be played. Rows get smaller and paler towards
// the edges of the window, and are gone before the list's own ends would cut them in half.
class MapListItem final : public UIComponent {
public:
    using Clicked = std::function<void(MapListItem& row)>;

    Event<int, bool> onItemHovered; // its index, and whether it has the focus now

    void SetData(int index, Clicked onItemClicked, const DGame* data);
    void UpdateStatus(); // locked, free, new or on sale
    void Select(bool animate);
    void Unselect(bool animate);
    void PointAtMap(bool isBesideIt); // while it is chosen
    int Index() const { return *_index; }
    const DGame* Data() const { return *_data; }
    DepressButtonScale* Button() const { return _button.Get(); }

    void Created() override;
    void Step() override;
    void Disabled() override;

private:
    struct Look {
        float selection, background, tick;
    };
    void Show(const Look& look, bool animate);
    void ShowSecondLine(std::string_view text);
    void LoadPicture();

    Ref<DepressButtonScale> _button;
    Ref<Group> _canvasGroup;
    Ref<Object> _container;
    Ref<Group> _selectionImage, _tickIconImage;
    Ref<Graphic> _backgroundImage;
    Ref<Image> _picture;
    Ref<Label> _nameLabel, _iapLabel;
    Ref<Object> _lockIconImage, _freeIconImage, _saleIconImage, _newBanner;
    Fresh<bool> isSelected;
    Fresh<int> _index;
    Fresh<const DGame*> _data;
    Fresh<float> _shownAt; // its height in the window, 0 to 1
    Fresh<Clicked> _onItemClicked;
    ZorvAddressableHandle<Texture> _thumbnailHandle;
    Fresh<std::vector<Tween>> _fades;
};
