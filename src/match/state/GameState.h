#pragma once
#include "core/settings/GameEnums.h"
#include "match/state/GameStateData.h"
#include "match/state/GameStateVariable.h"
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

class DMap;

// The match as a text: saves, messages between devices, reports and the start states of scenarios share it.
//
//   [250]ϟ3Σ[9]ϟ0λ5λ0      the round is 3; the seats hold 0, 5 and 0 units
//
// Packages stand between "Σ", each a key with its values. The sections come from the running match and are applied to
// it; a text is read whole before anything changes, and where that fails a GameStateError is thrown.
class GameState {
public:
    using eVariable = eGameStateVariable;
    static constexpr std::string_view splitKeyPackage = "Σ", splitKeyValue = "ϟ", splitKeyVars = "λ";
    static constexpr std::string_view appVersion = "3.5.1.1358"; // the version of the format, for the backend

    // The format.
    static const std::string& GetVariable(eVariable key); // "[250]"
    static std::string GetVariableOld(eVariable key);     // "game.currentRound": how texts once named it; unreadable
    static std::string Pack(eVariable key, const auto& value);
    template <class T> static std::string Pack(eVariable key, const std::vector<T>& values);
    // One value an element, as the given member or function tells it; an empty one for an absent element.
    template <class T, class Member> static std::string Pack(eVariable key, const std::vector<T>& list, Member member);
    static std::string Package(const std::vector<std::string>& packages);
    static GameStateData Unpack(std::string_view text);
    static bool Contains(std::string_view text, eVariable key); // also inside a value

    // What people or other programs wrote: "?" in place of the separators, and of another one inside a sub-list.
    static std::string WithoutSeparators(std::string_view text, std::string_view another = {});

    // Writing. Each is empty while there is nothing to tell.
    static std::string complete(); // everything; needs a seat on turn
    static std::string setup();
    static std::string players();
    static std::string selection();
    static std::string online();
    static std::string lobby();
    static std::string scenario(); // a start state made from the running match, for authors
    static std::string scenarioSetup();
    static std::string scenarioPlayers();

    // How players stand to each other: alliances, and who ignores whom. While an online match runs they change by calls
    // of their own, and a text that crosses one on its way would undo it.
    enum class Company { Read, Keep };

    // Applying. Missing keys leave their part as it is, unless players read a default.
    static void SetSetup(std::string_view text);
    static void SetSetup(const GameStateData& data);
    static void SetPlayers(std::string_view text, Company company = Company::Read);
    static void SetPlayers(const GameStateData& data, Company company = Company::Read);
    static void SetCompany(std::string_view players); // only that, and who watches: the board stays
    static void SetSelection(std::string_view text);
    static void SetSelection(const GameStateData& data);
    static void SetOnline(std::string_view text);
    static void SetOnline(const GameStateData& data);
    // For the seat screen; dropped on any other. Seats and their colours come from the host, and from whoever joined
    // only the colour of their own seat.
    static void SetLobby(std::string_view text);
    static void SetLobbyColor(std::string_view text, std::string_view deviceID, int64_t userID);
    // A whole match. None when it is refused: then nothing has changed.
    static std::optional<GameStateData> Validate(std::string_view text);
    static bool IsReadable(std::string_view text); // whether that would take it
    // The three sections of an online match that goes on. Throws when they are refused.
    static void SetAll(std::string_view setup, std::string_view players, std::string_view selection,
                       Company company = Company::Read);

    static void ValidateCardBonus(); // follows the sets that were traded

    // No match comes near this count, and sums over the largest board still fit.
    static constexpr int mostCount = 10'000'000;
    static constexpr std::size_t mostSeats = 6;
    static int ReadCount(std::string_view text);         // 0 for what is no number
    static const DMap* FindMap(const std::string& text); // by number or id, as texts name it

private:
    static std::string MapAndRules(); // parts of both setup sections
    static std::string Members();     // who may take part, and how they stand to each other
    static void Append(std::string& text, std::string_view value);
    static void Append(std::string& text, bool value);
    static void Append(std::string& text, float value);
    static void Append(std::string& text, int64_t value);
    template <class T> static void AppendValue(std::string& text, const T& value);
    static void CheckNumbers(const GameStateData& data); // throws what applying would stumble over
    static void ReadGameData(int uid);
    static GameStateData Read(std::string_view text); // a complete one, or it throws
    static void CheckMatch(const GameStateData& data);
    static void CheckPhase(const GameStateData& data, eGameMode mode);
    static void CheckStart(const GameStateData& data); // what a match can't begin without
    static void AutomateAbsentPlayers();
};

template <class T> void GameState::AppendValue(std::string& text, const T& value)
{
    if constexpr (std::is_enum_v<T>)
        Append(text, int64_t(value));
    else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, float>)
        Append(text, value);
    else if constexpr (std::is_integral_v<T>)
        Append(text, int64_t(value));
    else
        Append(text, std::string_view(value));
}

std::string GameState::Pack(eVariable key, const auto& value)
{
    std::string package = GetVariable(key);
    package += splitKeyValue;
    AppendValue(package, value);
    return package;
}

template <class T> std::string GameState::Pack(eVariable key, const std::vector<T>& values)
{
    return Pack(key, values, std::identity());
}

template <class T, class Member> std::string GameState::Pack(eVariable key, const std::vector<T>& list, Member member)
{
    std::string package = GetVariable(key);
    package += splitKeyValue;
    bool isFirst = true;
    for (const auto& element : list) {
        if (!isFirst) package += splitKeyVars;
        isFirst = false;
        if constexpr (std::is_pointer_v<T>)
            if (!element) continue;
        AppendValue(package, std::invoke(member, element));
    }
    return package;
}
