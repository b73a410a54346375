#pragma once
#include "engine/scene/Routine.h"
#include "ui/screens/BaseModule.h"

class DTranslation;
class Label;

// A banner that comes down from the top edge with the name of the place just entered, and goes after two seconds.
class OverlayTitle final : public BaseModule {
public:
    void Open(const DTranslation* copy, const std::vector<std::string>& arguments = {});
    void Open(bool isStayOpen, const DTranslation* copy, const std::vector<std::string>& arguments = {});
    void Close();
    bool isOpen() const { return _isOpen; }

    void Init() override;

private:
    static Routine ShowFor(Ref<OverlayTitle> title, bool isStayOpen, std::string text);

    Ref<Label> _txt;
    Tween _lastTween;
    RoutineHandle _lastRoutine;
    bool _isOpen = false;
};
