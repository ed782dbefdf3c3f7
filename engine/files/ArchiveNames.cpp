/*
 * Turns archive entry names into keys for lookup and guesses the encoding of names that aren't
 * marked. The guess reads non-ASCII bytes in pairs, as GBK would, and counts how plausible they
 * look. A key matches only if the stored name and the sought one are folded in the same way.
 */
#include "engine/files/ArchiveNames.h"

#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <cstdint>
#include <unicode/normalizer2.h>

namespace engine {

namespace {

std::string withComposedAccents(std::string_view name) {
    UErrorCode status = U_ZERO_ERROR;
    const icu::Normalizer2* composer = icu::Normalizer2::getNFCInstance(status);
    // Without the normalizer the name stays as it is, so lookup still works for names spelled
    // alike.
    if (U_FAILURE(status)) return std::string(name);
    std::string composed;
    icu::StringByteSink<std::string> sink(&composed);
    composer->normalizeUTF8(0, {name.data(), static_cast<int32_t>(name.size())}, sink, nullptr, status);
    return U_SUCCESS(status) ? composed : std::string(name);
}

}

// In GBK everyday characters take two bytes and begin in the first half of its table. Accented letters that
// are read as GBK take the letter behind them along and give rare characters.
const char* findNameEncoding(const std::vector<std::string_view>& names) {
    long everyday = 0, rare = 0, ofWindows = 0, ofDos = 0;
    for (std::string_view name : names) {
        for (std::size_t i = 0; i < name.size(); ++i) {
            if (isAscii(name[i])) continue;
            // The second byte is consumed with the first, even if it is ASCII. A name that ends
            // after the first gets 0, which counts as rare.
            const int first = std::uint8_t(name[i++]), second = i < name.size() ? std::uint8_t(name[i]) : 0;
            const bool isSimplified = first > 0xA0 && second > 0xA0, isMark = isSimplified && first < 0xB0;
            if (!isMark) ++(isSimplified && first < 0xD8 ? everyday : rare);
            // Bytes E9 74, "ét" in WINDOWS-1252, count as rare and for Windows; 82 74, the same in
            // CP850, as rare and for DOS.
            ++(first < 0xC0 ? ofDos : ofWindows);
        }
    }
    // Names in plain ASCII leave both counts at 0 and end here, too.
    if (everyday >= rare) return "GB18030";
    return ofWindows > ofDos ? "WINDOWS-1252" : "CP850";
}

std::string entryKey(std::string_view name) {
    return writtenKey(std::ranges::all_of(name, isAscii) ? name : withComposedAccents(name));
}

std::string writtenKey(std::string_view name) {
    std::string key = toLowerCase(name);
    std::ranges::replace(key, '\\', '/');
    return key;
}

}
