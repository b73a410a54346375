#pragma once
#include "ui/elements/PartFinder.h"
#include <functional>
#include <vector>

// The settings beside what a lab shows.
class LabPanel final : public PartFinder {
public:
    // Steps through the choices with an arrow on either side.
    void AddChoice(std::string_view title, std::vector<std::string> choices, int current,
                   std::function<void(int)> onChosen);
    void AddNumber(std::string_view title, std::initializer_list<float> choices, float& value,
                   std::function<void()> onChosen);
    void AddSwitch(std::string_view title, bool& value, std::function<void()> onChosen);
    void Clear();
};
