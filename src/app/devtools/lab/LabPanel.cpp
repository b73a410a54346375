/*
 * Turns settings into rows with a MultiSelect. Numbers and switches are translated to indexes and
 * go through AddChoice, which reports the chosen index back.
 */
#include "app/devtools/lab/LabPanel.h"
#include "engine/base/NumberText.h"
#include "engine/canvas/Label.h"
#include "ui/widgets/MultiSelect.h"
#include <algorithm>

void LabPanel::AddChoice(std::string_view title, std::vector<std::string> choices, int current,
                         std::function<void(int)> onChosen)
{
    Object& row = Get("choice")->Clone(Get("rows"));
    row.SetActive(true);
    row.SetName(std::string(title));
    Get<Label>(row, "title")->SetText(title);
    MultiSelect& control = *row.Get<MultiSelect>();
    // Throws if current isn't the index of a choice, so the list can't be empty. It must also run
    // before the next statement moves choices away.
    control.Setup(current, int(choices.size()), choices.at(std::size_t(current)));
    control.OnPressed.Add(control, [&control, choices = std::move(choices), onChosen = std::move(onChosen)](int) {
        control.SetCurrentText(choices[std::size_t(control.CurrentValue())]);
        onChosen(control.CurrentValue());
    });
}

void LabPanel::AddNumber(std::string_view title, std::initializer_list<float> choices, float& value,
                         std::function<void()> onChosen)
{
    const std::vector<float> numbers(choices);
    std::vector<std::string> texts;
    for (float number : numbers) texts.push_back(NumberText::Write(number));
    // Looks for an exact match: among 1, 2 and 4, a value of 2 gives 1. A value that isn't listed
    // gives the count, which AddChoice rejects by throwing.
    const auto current = std::ranges::find(numbers, value) - numbers.begin();
    AddChoice(title, std::move(texts), int(current), [numbers, &value, onChosen = std::move(onChosen)](int chosen) {
        // The row refers to the caller's variable, which must live as long as the row. It is
        // written first, so onChosen sees the new value.
        value = numbers[std::size_t(chosen)];
        onChosen();
    });
}

void LabPanel::AddSwitch(std::string_view title, bool& value, std::function<void()> onChosen)
{
    // Off and On stand in this order because false and true serve as indexes 0 and 1.
    AddChoice(title, {"Off", "On"}, value, [&value, onChosen = std::move(onChosen)](int chosen) {
        value = chosen;
        onChosen();
    });
}

void LabPanel::Clear()
{
    Get("rows")->DestroyChildren();
}
