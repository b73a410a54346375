#pragma once
#include "app/devtools/lab/LabPage.h"

namespace Lab {
// Elements in a row and a column, which can be dragged about and enlarged as long as they aren't locked.
class InteractableUI final : public Page {
public:
    void Created() override;
    void ShowPanel(LabPanel& panel) override;
    void OnInteractableToggle(bool isLocked);

private:
    bool _isLocked = true;
};
} // namespace Lab
