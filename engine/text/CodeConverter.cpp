#include "engine/text/CodeConverter.h"

#include <algorithm>
#include <iconv.h>

namespace engine {

namespace {
const iconv_t unknownEncoding = reinterpret_cast<iconv_t>(-1);
}

CodeConverter::CodeConverter(const char* sourceEncoding, const char* targetEncoding)
    : descriptor(iconv_open(targetEncoding, sourceEncoding)) {}

CodeConverter::~CodeConverter() {
    if (isValid()) iconv_close(descriptor);
}

bool CodeConverter::isValid() const { return descriptor != unknownEncoding; }

std::size_t CodeConverter::convert(std::string_view input, std::string& output) {
    if (!isValid()) return 0;

    char* next = const_cast<char*>(input.data());
    std::size_t left = input.size();
    while (left > 0) {
        const std::size_t before = output.size();
        output.resize(before + left * 2 + 16);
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
