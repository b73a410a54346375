#pragma once
#include "ui/elements/UIComponent.h"
#include <functional>

// Leads the focus on to another control: where its callback says, or to the next one on the way that it came.
class AutoSelectOther final : public Selectable {
public:
    using ProcessDirectionDelegate = std::function<Selectable*(AutoSelectOther& sender, Direction direction)>;
    ProcessDirectionDelegate ProcessDirectionCallback; // none as its answer: the focus stays here
    Ref<Selectable> target;                            // where it last led to

    void OnSelect(const SelectEvent& event) override;

private:
    Selectable* FirstNeighbour() const;
};
