/*
 * Converts a set of curves to one text and back. Curves are matched to labels by position alone,
 * so the labels must be in place and SetData must have run before GetCurve is used.
 */
#include "data/DAnimationCurve.h"
#include "core/values/IntUtil.h"
#include "core/values/StringUtil.h"
#include "engine/base/NumberText.h"
#include <algorithm>
#include <stdexcept>

const Curve* DAnimationCurve::GetCurve(std::string_view label) const
{
    auto found = std::ranges::find(labels, label);
    return found == labels.end() ? nullptr : &_curves[std::size_t(found - labels.begin())];
}

std::string DAnimationCurve::data() const
{
    std::string text;
    // An empty curve still writes its count "0", so the text is empty only before the first curve
    // and each later one gets its separator.
    for (const Curve& curve : _curves) text += (text.empty() ? "" : "#") + Encode(curve);
    return text;
}

void DAnimationCurve::SetData(std::string_view text)
{
    auto pieces = StringUtil::SplitAt(text, "#");
    // Keeps one curve for each label: missing pieces become empty ones, which decode to a default
    // curve, and surplus pieces are dropped.
    pieces.resize(labels.size());
    _curves.clear();
    for (std::string_view piece : pieces) _curves.push_back(Decode(piece));
}

Curve DAnimationCurve::Decode(std::string_view text)
{
    if (text.empty()) return {};
    auto numbers = StringUtil::SplitAt(text, ",");
    int count = 0;
    // Nine numbers are a count and room for (9 - 1) / 4 = 2 keys. Numbers beyond the stated count
    // are ignored.
    if (!IntUtil::TryParseInt(numbers[0], count) || count < 0 || std::size_t(count) > (numbers.size() - 1) / 4)
        throw std::invalid_argument("a curve has fewer keys than it says: " + std::string(text));
    auto read = [&](int place) {
        auto number = NumberText::ReadFloat(numbers[std::size_t(place)]);
        return number ? *number : throw std::invalid_argument("a curve has a broken number: " + std::string(text));
    };
    std::vector<Curve::Key> keys;
    // For 2 keys, i is 1 and then 5, which skips the count at place 0.
    for (int i = 1; i < count * 4; i += 4) keys.push_back({read(i), read(i + 1), read(i + 2), read(i + 3)});
    return keys;
}

std::string DAnimationCurve::Encode(const Curve& curve)
{
    std::string text = IntUtil::ToString(int(curve.Keys().size()));
    for (const Curve::Key& key : curve.Keys())
        for (float number : {key.time, key.value, key.in, key.out}) text += "," + NumberText::Write(number);
    return text;
}
