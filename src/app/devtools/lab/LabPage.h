#pragma once
#include "app/devtools/lab/LabPanel.h"

namespace Lab {
// One page of the lab, with its settings in the panel beside it.
class Page : public PartFinder {
public:
    virtual void ShowPanel(LabPanel& panel) = 0;
};

// The lab itself: --scene lab. It shows one page at a time.
class Pages final : public PartFinder {
public:
    void Started() override { Refresh(); }
    void Refresh(); // the panel, for the page that is shown

private:
    int _page = 0;
    Ref<LabPanel> _panel;
};
} // namespace Lab
