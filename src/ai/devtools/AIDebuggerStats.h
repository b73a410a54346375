#pragma once
#include <string_view>
#include <vector>

// A line about one candidate of a decision: a factor, or the name of the decision.
struct AIDebuggerStatsItem {
    std::string_view property;
    float value = 0;        // what was measured
    float personaValue = 0; // how much the persona cares; below 0 when that is no weight
    bool isNegative = false;
    bool isHeader = false;
};

// What one candidate earned in a decision, factor by factor.
class AIDebuggerStats {
public:
    AIDebuggerStats(float score, float maxScore, float objectiveScore)
        : _score(score), _maxScore(maxScore), _objectiveScore(objectiveScore)
    {
    }

    float Score() const { return _score; }
    float MaxScore() const { return _maxScore; }
    float ObjectiveScore() const { return _objectiveScore; }
    const std::vector<AIDebuggerStatsItem>& Properties() const { return _properties; }

    void SetScore(float score, float maxScore)
    {
        _score = score;
        _maxScore = maxScore;
    }
    void AddProperty(std::string_view property, float value, float personaValue, bool isNegative = false)
    {
        _properties.push_back({property, value, personaValue, isNegative, false});
    }
    void AddHeader(std::string_view header) { _properties.push_back({.property = header, .isHeader = true}); }

private:
    float _score, _maxScore, _objectiveScore;
    std::vector<AIDebuggerStatsItem> _properties;
};
