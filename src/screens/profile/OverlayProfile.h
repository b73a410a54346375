#pragma once
#include "engine/base/Event.h"
#include "ui/screens/OverlayModule.h"

class DServerApi;
class HoverButton;
class ProfileCustomization;
class ProfileDetails;
class ProfileStatistics;
class ScrollView;

// The profile of another player, over whatever screen is shown. It is asked for anew each time.
class OverlayProfile final : public OverlayModule {
public:
    void Open(int64_t userID, bool shouldDisplayRank);

    int BackKeyOrder() const override { return 1; }
    bool CoversScreens() const override { return true; }
    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    void LoadProfile();
    void OnProfileLoaded(const DServerApi& item, int error);
    void SetMatchVisible(bool visible) const; // what would lie beside the card
    void TakeFocus();
    void GiveFocusBack();

    Ref<Object> _inside, _errorLabel;
    Ref<ScrollView> _scrollPanel;
    Ref<ProfileDetails> _detailsSection;
    Ref<ProfileCustomization> _customizationSection;
    Ref<ProfileStatistics> _statistics;
    Ref<HoverButton> _closeButton;
    EventToken _closed;
    int64_t _data = 0; // the user's id
    bool _shouldDisplayRank = false;
    bool _isLoading = false, _isFormerOnTheWay = false; // the answer to this card, and to one that was closed before it
    Ref<Selectable> _lastSelected;                      // of the screen below
};
