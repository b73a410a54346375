#pragma once
#include "engine/ListView.h"
#include "engine/Toggle.h"
#include "engine/Tween.h"
#include <map>
#include <string>

// Shows every control, kind of text and motion of the interface on a few pages, over the demo board.
class TestScene : public Component, public ListOwner {
public:
    static void SetLanguage(std::string language) { _language = std::move(language); } // en, tr, ru or zh
    void Created() override;
    void LateStep() override;

    int RowCount() override { return 500; }
    float RowHeight(int row) override { return row % 10 == 0 ? 72 : 54; }
    void ShowRow(int row, Object& cell) override;

private:
    void ReadWords();
    void AddSign();
    void Translate(Object& object) const;
    std::string Filled(std::string text) const;
    void ShowPage(const std::string& name);
    void ShowStates(Object& page);
    void ShowMotion(Object& page);
    void Move();

    static inline std::string _language = "en";
    std::map<std::string, std::string> _words;
    Ref<Object> _canvas, _page, _sign;
    std::vector<EventToken> _tokens;
};
