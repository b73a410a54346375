/*
 * Declares the briefing screen, which keeps the chosen scenario and two texture handles from Enter
 * on.
 */
#pragma once
#include "assets/ZorvAddressableHandle.h"
#include "engine/drawing/Texture.h"
#include "ui/screens/BaseScreen.h"

class DScenario;

// The briefing before a scenario: its story beside a picture of who holds what.
class ScenarioScreen final : public BaseScreen {
public:
    ScenarioScreen() : BaseScreen(eState::scenario, false) {}

    void Init() override;
    void Enter() override;
    void Exit(eState stateNext, bool isCloseTray) override;
    void OnNextButtonPressed() override;
    void UpdateRichPresence() override;

private:
    void SetInfo();
    void LoadMap();
    static void Load(ZorvAddressableHandle<Texture>& handle, std::string_view address,
                     const std::vector<Ref<Image>>& images);

    Ref<Label> _titleLabel, _descriptionLabel;
    Ref<Image> _map, _mapOverlay, _backdrop;
    // Fetched anew by each Enter and null when there is no scenario, so check it before use.
    const DScenario* _data = nullptr;
    // One handle for each address: _map and _backdrop share the first.
    ZorvAddressableHandle<Texture> _mapThumbnailHandle, _mapOverlayHandle;
};
