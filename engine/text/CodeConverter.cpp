/*
 * Wraps iconv so that text can be converted piece by piece, with each call reporting how far it
 * got. Big5 text is split between two descriptors: ordinary stretches go through one, and each
 * two-byte character from the Hong Kong ranges goes through the other. The one-call function
 * builds on that report, putting a replacement where conversion stopped and going on behind it.
 */
#include "engine/text/CodeConverter.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <iconv.h>

namespace engine {

namespace {
const iconv_t unknownEncoding = reinterpret_cast<iconv_t>(-1);

/// Where the first character stands that only Hong Kong's Big5 has. Others read it as a private one, or not.
std::size_t findHongKongCharacter(std::string_view text) {
    // A lone last byte is not examined here and stays in the stretch for the ordinary descriptor.
    for (std::size_t at = 0; at + 1 < text.size(); ++at) {
        const auto lead = static_cast<unsigned char>(text[at]),
                   trail = static_cast<unsigned char>(text[at + 1]);
        if (lead < 0x80) continue;
        const bool isAdded = (lead >= 0x87 && lead <= 0xA0) || (lead == 0xC6 && trail >= 0xA1) ||
                             lead == 0xC7 || lead == 0xC8 || (lead >= 0xFA && lead != 0xFF);
        if (isAdded) return at;
        // Trail bytes can look like leads: in A4 FA, the FA must not be taken for the start of a
        // character.
        if (trail >= 0x40) ++at;
    }
    return text.size();
}

}

// Where iconv lacks BIG5-HKSCS, iconv_open gives the same -1, and convert() uses the ordinary
// descriptor alone.
CodeConverter::CodeConverter(const char* sourceEncoding, const char* targetEncoding)
    : descriptor(iconv_open(targetEncoding, sourceEncoding)),
      hongKong(equalsIgnoreCase(sourceEncoding, "big5") ? iconv_open(targetEncoding, "BIG5-HKSCS")
                                                        : unknownEncoding) {}

CodeConverter::~CodeConverter() {
    if (isValid()) iconv_close(descriptor);
    if (hongKong != unknownEncoding) iconv_close(hongKong);
}

bool CodeConverter::isValid() const { return descriptor != unknownEncoding; }

std::size_t CodeConverter::convert(std::string_view input, std::string& output) {
    if (!isValid()) return 0;
    if (hongKong == unknownEncoding) return convertWith(descriptor, input, output);
    for (std::size_t done = 0;;) {
        const std::size_t usual = findHongKongCharacter(input.substr(done));
        const std::size_t used = convertWith(descriptor, input.substr(done, usual), output);
        done += used;
        // Stopping short of the Hong Kong character means damage before it, which the caller has
        // to skip first.
        if (used < usual || done == input.size()) return done;
        if (convertWith(hongKong, input.substr(done, 2), output) < 2) return done;
        done += 2;
    }
}

std::size_t CodeConverter::convertWith(void* descriptor, std::string_view input, std::string& output) {
    char* next = const_cast<char*>(input.data());
    std::size_t left = input.size();
    // Little room at first: in a damaged text the next character may be the last that can be converted.
    for (std::size_t step = 64; left > 0; step *= 4) {
        const std::size_t before = output.size();
        // Grown by a guess, then cut back to what iconv wrote. iconv moves `next` and `left`
        // itself, so after E2BIG the next round resumes there with a larger step: 64, 256, 1024.
        output.resize(before + std::min(left, step) * 2 + 16);
        char* target = output.data() + before;
        std::size_t room = output.size() - before;
        const std::size_t result = iconv(descriptor, &next, &left, &target, &room);
        output.resize(output.size() - room);
        if (result == static_cast<std::size_t>(-1) && errno != E2BIG) break;
    }
    return input.size() - left;
}

std::string convertEncoding(const char* sourceEncoding, const char* targetEncoding, std::string_view input,
                            std::string_view replacement) {
    std::string output;
    CodeConverter converter(sourceEncoding, targetEncoding);
    if (!converter.isValid()) return output;

    // Skipping a single byte of UTF-16 would shift all later units; the min() below covers an odd
    // last byte.
    const std::size_t unitSize = std::string_view(sourceEncoding).starts_with("UTF-16") ? 2 : 1;
    while (!input.empty()) {
        input.remove_prefix(converter.convert(input, output));
        if (input.empty()) break;
        output += replacement;
        input.remove_prefix(std::min(unitSize, input.size()));
    }
    return output;
}

}
