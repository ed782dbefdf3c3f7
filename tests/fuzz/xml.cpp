/*
 * Runs the XML reader over the input in both modes and crashes if its tags are reported out of
 * balance. BalanceChecker keeps a stack of the open elements, which each end tag must match.
 */
#include "engine/base/Log.h"
#include "engine/xml/XMLReader.h"

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace {

/// Every end tag must end the element that is open.
class BalanceChecker : public engine::XMLReader {
public:
    explicit BalanceChecker(bool htmlMode) { setHtmlMode(htmlMode); }

    std::vector<std::string> open;

protected:
    void onStartTag(const char* tag, const char**) override { open.emplace_back(tag); }
    void onEndTag(const char* tag) override {
        if (open.empty() || open.back() != tag) __builtin_trap();
        open.pop_back();
    }
};

}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    engine::setLogSink([](std::string_view) {});
    const std::string_view document(reinterpret_cast<const char*>(data), size);
    BalanceChecker(false).parseBuffer(document);

    BalanceChecker page(true);
    page.parseBuffer(document);
    // Only in HTML mode must the reader have closed everything by the end.
    if (!page.open.empty()) __builtin_trap();
    return 0;
}
