/*
 * Drives a running match without anybody playing it. Move looks at the mode of the game and makes
 * one random action for the seat on turn, and Play repeats that until the match has ended or the
 * limit is reached. The match has to be started before, since Game() dereferences the current
 * game. Choices are drawn from Random, and afterAction runs after each move, so that a caller can
 * look at the state in between.
 */
#pragma once
#include "engine/base/Random.h"
#include "engine/scene/Loop.h"
#include "match/GameManager.h"
#include "match/board/MapManager.h"
#include "match/modes/CapitalGameControl.h"
#include "match/turns/GameControlCards.h"
#include <algorithm>
#include <functional>

// Plays every seat with random moves through the public actions: greedy enough that matches end.
class RandomMatch {
public:
    // Holds an empty lambda from the start because Move calls it without a check; an empty
    // std::function would throw.
    std::function<void()> afterAction = [] {};

    static GameControl& Game() { return *GameManager::game(); }
    static Player& OnTurn() { return *Game().player(); }

    // Until the match is over; false when it isn't after so many moves.
    bool Play(int mostMoves = 100'000)
    {
        for (int move = 0; move < mostMoves && !GameManager::hasEnded; ++move) Move();
        // A match that is already over gives true without a move, and so does one that ends with
        // the very last move allowed.
        return GameManager::hasEnded;
    }

    void Move()
    {
        switch (Game().mode()) {
        case GameControl::eMode::claim:
            Claim();
            break;
        case GameControl::eMode::capitalSelect:
            SelectCapital();
            break;
        case GameControl::eMode::deploy:
            Deploy();
            break;
        case GameControl::eMode::combat:
            Fight();
            break;
        case GameControl::eMode::fortify:
            Fortify();
            break;
        }
        afterAction();
    }

private:
    static void Claim()
    {
        TerritoryList choice = TerritoryList::Of(MapManager::Map()->UnclaimedCountries());
        // Once no land is free, the claim goes to one of the seat's own lands.
        if (choice.empty()) choice = OnTurn().countriesOwn();
        Game().Claim(Random::Element(choice));
        Game().Next(false);
    }

    static void SelectCapital()
    {
        // A cast to a reference throws std::bad_cast if a game of another kind gets into this
        // mode.
        dynamic_cast<CapitalGameControl&>(Game()).SelectCapital(Random::Element(OnTurn().countriesOwn()));
        Game().Next(false);
    }

    static void Deploy()
    {
        GameControlCards& cards = Game().cards();
        // A full hand is traded at once, a smaller set about every other time. Trading takes up
        // the whole move, and the units are placed by later ones.
        if (auto set = cards.GetBestCardMatch(OnTurn());
            !set.empty() && (OnTurn().HasFullHand() || Random::Share() < 0.5f)) {
            cards.TradeCards(set);
            return;
        }
        if (!OnTurn().Units()) {
            Game().Next(false);
            return;
        }
        TerritoryList choice = OnTurn().countriesOwn();
        // Units go only where an enemy is next to the land, since they are of no use for attacks
        // elsewhere.
        std::erase_if(choice, [](Territory* country) { return !country->CountEnemies(); });
        int most = OnTurn().Units();
        // The upper end of the range is left out, hence most + 1: with 3 units in hand, 1 to 3 are
        // placed. If the game refuses, ForceNext leaves the phase, or the match could stay in it.
        if (!Game().Deploy(Random::Element(choice), Random::Range(1, most + 1))) Game().ForceNext();
    }

    static void Fight()
    {
        std::vector<std::pair<Territory*, Territory*>> choice;
        for (Territory* from : OnTurn().countriesOwn())
            for (Territory* to : from->Enemies())
                if (from->Units() > to->Units() + 1) choice.emplace_back(from, to);
        // Without a land that has at least two units more than its target, such as 5 against 3,
        // the fighting ends. It also ends by chance about once in twenty moves.
        if (choice.empty() || Random::Share() < 0.05f) {
            Game().Next(false);
            return;
        }
        auto [from, to] = Random::Element(choice);
        bool isDone = false;
        // The battle reports its end through this callback, which refers to a local. The method
        // therefore steps the loop until the flag is set and must not return earlier.
        auto onComplete = [&](bool) { isDone = true; };
        auto moveIn = [](int units, std::span<Territory* const> countries, bool) {
            Game().ProcessUnitsAfterAttack(*countries[0], *countries[1], units);
        };
        // Stays empty for a seat that a human plays; an AI's seat offers the units of the
        // attacking land.
        GameControl::MoveUnitsAI moveAll;
        if (OnTurn().isCurrentlyAI()) moveAll = [from](auto&) { return from->Units(); };
        if (Random::Share() < 0.1f)
            Game().Attack(from, to, Random::Range(1, 4), onComplete, moveIn, moveAll);
        else
            Game().Blitz(from, to, Random::Share() < 0.1f ? 1 : 0, onComplete, moveIn, moveAll);
        while (!isDone) Loop::Step(1 / 60.0);
        GameManager::CheckGameOver();
    }

    static void Fortify()
    {
        // Fortify may end the turn by itself. Next is called only if the turn is still the same,
        // or it would skip a phase of the following seat.
        const int turn = Game().turnsPassed;
        TerritoryList own = OnTurn().countriesOwn();
        Territory *from = Random::Element(own), *to = Random::Element(own);
        if (from->Units() > 1) Game().Fortify(from, to, Random::Range(1, from->Units()));
        if (Game().turnsPassed == turn) Game().Next(false);
    }
};
