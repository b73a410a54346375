/*
 * Replaces names in braces in labels and placeholders with words of the chosen language. The words
 * are read from one file at the first use and kept from then on.
 */
#include "app/scenes/TestWords.h"
#include "engine/canvas/Label.h"
#include "engine/controls/TextField.h"
#include "engine/scene/Resources.h"
#include <map>
#include <pugixml.hpp>

static std::string language = "en";

static const std::map<std::string, std::string>& Words()
{
    // Read once, so SetLanguage has an effect only before the first call that looks up a word.
    static const std::map<std::string, std::string> words = [] {
        std::map<std::string, std::string> read;
        pugi::xml_document file;
        file.load_file((Resources::Root() + "/layouts/test/words.xml").c_str());
        // English goes in first and the chosen language overwrites it, so a word that has no
        // translation stays English.
        for (const std::string& name : {std::string("en"), language})
            for (pugi::xml_attribute word : file.first_child().child(name.c_str()).attributes())
                read[word.name()] = word.value();
        return read;
    }();
    return words;
}

void TestWords::SetLanguage(std::string name)
{
    language = std::move(name);
}

std::string TestWords::Fill(std::string text)
{
    for (std::size_t open = 0; (open = text.find('{', open)) != text.npos; ++open) {
        std::size_t close = text.find('}', open);
        if (close == text.npos) break;
        auto word = Words().find(text.substr(open + 1, close - open - 1));
        // In "{fog}!" the braces are at 0 and 4, so five characters give way to the word. An
        // unknown name stays in the text with its braces.
        if (word != Words().end()) text.replace(open, close + 1 - open, word->second);
    }
    return text;
}

void TestWords::Translate(Object& object)
{
    for (Label* label : object.GetBelow<Label>(Inactive::Include)) label->SetText(Fill(label->Text()));
    for (TextField* field : object.GetBelow<TextField>(Inactive::Include))
        field->SetPlaceholder(Fill(field->Placeholder()));
}
