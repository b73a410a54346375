/*
 * Formats text, numbers and dates through ICU for one current culture. Its Rules are costly to
 * prepare, so Now makes them at the first need from the device's environment and everything else
 * shares them. Set replaces them, and with that the strings which Language and Name return by
 * reference are gone; copy these to keep them longer.
 */
#include "engine/base/Culture.h"
#include <algorithm>
#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <unicode/coll.h>
#include <unicode/decimfmt.h>
#include <unicode/dtptngen.h>
#include <unicode/gregocal.h>
#include <unicode/smpdtfmt.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace {
std::string DeviceName()
{
    // In the order of precedence that POSIX gives these variables; an empty one counts as not set.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(variable);
        if (!value || !*value) continue;
        std::string name(value);
        // Drops encoding and variant: "tr_TR.UTF-8" becomes "tr_TR". Without either, npos is cut
        // down to the full length.
        name.resize(std::min(name.find_first_of(".@"), name.size()));
        return name == "C" || name == "POSIX" ? "en_US" : name;
    }
    return "en_US";
}

// What ICU prepares once for a culture.
struct Rules {
    explicit Rules(const std::string& cultureName)
        : name(cultureName), locale(icu::Locale::createCanonical(cultureName.c_str())), language(locale.getLanguage())
    {
        // ICU calls do nothing once status holds a failure, so one check at the end covers them
        // all.
        UErrorCode status = U_ZERO_ERROR;
        collator.reset(icu::Collator::createInstance(locale, status));
        numbers.reset(icu::NumberFormat::createInstance(locale, status));
        std::unique_ptr<icu::DateTimePatternGenerator> patterns(
            icu::DateTimePatternGenerator::createInstance(locale, status));
        // Asks for year, month and day in the order and with the separators of the locale, such as
        // "M/d/y" for en_US. The generator may be null after a failure, hence the check.
        if (U_SUCCESS(status)) shortDate = patterns->getBestPattern("yMd", status);
        if (U_FAILURE(status)) throw std::runtime_error("the language data of ICU is missing");
    }

    std::string name;
    // Must stay declared before language, which is initialized from it.
    icu::Locale locale;
    std::string language;
    std::unique_ptr<icu::Collator> collator;
    std::unique_ptr<icu::NumberFormat> numbers;
    icu::UnicodeString shortDate;
};

std::unique_ptr<Rules> rules;

Rules& Now()
{
    if (!rules) rules = std::make_unique<Rules>(DeviceName());
    return *rules;
}

icu::UnicodeString FromText(std::string_view text)
{
    return icu::UnicodeString::fromUTF8({text.data(), int32_t(text.size())});
}

std::string ToText(const icu::UnicodeString& text)
{
    std::string result;
    return text.toUTF8String(result);
}

std::string FormatNumber(double value, int fewestDecimals, int mostDecimals, bool isGrouped)
{
    icu::NumberFormat& format = *Now().numbers;
    // The format is shared and keeps its settings from the last call, so all three are set each
    // time.
    format.setGroupingUsed(isGrouped);
    format.setMinimumFractionDigits(fewestDecimals);
    format.setMaximumFractionDigits(mostDecimals);
    icu::UnicodeString text;
    return ToText(format.format(value, text));
}

std::string FormatDate(DateTime date, const icu::UnicodeString& pattern)
{
    UErrorCode status = U_ZERO_ERROR;
    icu::SimpleDateFormat format(pattern, Now().locale, status);
    // The date stands in its own zone already, and today's calendar also counts the early centuries.
    icu::GregorianCalendar calendar(*icu::TimeZone::getGMT(), Now().locale, status);
    // In milliseconds, about 31,700 years before 1970. ICU would otherwise use the Julian calendar
    // for dates before October 1582.
    calendar.setGregorianChange(-1e15, status);
    if (U_FAILURE(status)) return {};
    format.setCalendar(calendar);
    icu::UnicodeString text;
    // UDate counts milliseconds since 1970.
    return ToText(format.format(UDate(date.UnixSeconds()) * 1000, text));
}
} // namespace

const std::string& Culture::Language()
{
    return Now().language;
}

const std::string& Culture::Name()
{
    return Now().name;
}

void Culture::Set(std::string_view name)
{
    // With an empty name the next use reads the environment again. New rules are complete before
    // they replace the old, so a failure leaves the old in place.
    rules = name.empty() ? nullptr : std::make_unique<Rules>(std::string(name));
}

std::string Culture::ToUpper(std::string_view text)
{
    return ToText(FromText(text).toUpper(Now().locale));
}

std::string Culture::ToUpper(std::string_view text, const std::string& language)
{
    // Uses the given language alone and leaves the current culture untouched.
    return ToText(FromText(text).toUpper(icu::Locale(language.c_str())));
}

std::string Culture::ToLower(std::string_view text)
{
    return ToText(FromText(text).toLower(Now().locale));
}

int Culture::Compare(std::string_view a, std::string_view b)
{
    UErrorCode status = U_ZERO_ERROR;
    // Follows the locale's sorting rules rather than byte values, so it suits lists for people.
    return Now().collator->compareUTF8({a.data(), int32_t(a.size())}, {b.data(), int32_t(b.size())}, status);
}

std::string Culture::Number(double value, int decimals)
{
    return FormatNumber(value, decimals, decimals, true);
}

std::string Culture::PlainNumber(double value, int decimals)
{
    return FormatNumber(value, decimals, decimals, false);
}

std::string Culture::ShortNumber(double value, int mostDecimals)
{
    // With no fewest decimals, 2.50 comes out with a single one.
    return FormatNumber(value, 0, mostDecimals, false);
}

std::string Culture::Date(DateTime date, std::string_view pattern)
{
    return FormatDate(date, FromText(pattern));
}

std::string Culture::ShortDate(DateTime date)
{
    return FormatDate(date, Now().shortDate);
}
