#pragma once
#include "engine/base/Event.h"
#include "ui/screens/BaseModule.h"
#include <array>
#include <vector>

class DServerApi;
class HoverButton;
class Label;
class SettingsProfileNameItem;

// A new name for the account. Nobody types it: the server makes names up, three are seen at a time, and each press
// brings another one.
class SettingsProfileUpdateName final : public BaseModule {
public:
    Event<> OnClosed;

    void Randomise();
    void OnNextButtonPressed(); // the chosen name, after a question

    void Init() override;
    void OnOpenModule() override;
    void OnCloseModule() override;

private:
    struct Name { // as the server knows it
        std::string display;
        int firstID, lastID, versionID;
    };
    void ResetScreen();
    void Clear();
    void GetNames();
    void OnPageReturned(const DServerApi& item, int error);
    void NextName();
    void FetchMoreInTime();
    void BringIn(SettingsProfileNameItem& row);
    static void SendAway(SettingsProfileNameItem& row);
    static void MoveTo(SettingsProfileNameItem& row, float y);
    void ToggleToggled();
    SettingsProfileNameItem* Chosen() const;
    void Rename(const Name& name);

    Ref<HoverButton> _randomButton;
    Ref<Object> _randomizeIcon, _noNameSelected; // until the first name comes
    Ref<Label> _present;
    std::array<Ref<SettingsProfileNameItem>, 4> _nameItems; // one more than are seen
    std::vector<SettingsProfileNameItem*> _orderedNames;    // those that are seen, from the top
    std::vector<Name> _listNames;
    int _idxName = -1; // of the newest that is seen
    int _idxPage = 1;  // the next to ask for; goes on as long as the program runs
    bool _isFetchingNames = false, _fetchFailedFirstAttempt = false;
};
