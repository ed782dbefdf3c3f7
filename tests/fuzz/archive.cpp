/*
 * Opens the input as a zip archive and inflates the start of each entry that its catalog names.
 */
#include "engine/files/ZLInflater.h"
#include "engine/files/ZLZipCatalog.h"

#include <cstddef>
#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    constexpr std::size_t enough = 1 << 20;
    const engine::ZLZipCatalog catalog(
        engine::FileContent(std::string(reinterpret_cast<const char*>(data), size)));
    for (const std::string& name : catalog.names()) {
        const engine::ZLZipEntry* entry = catalog.entry(name);
        // A listed name must lead to an entry; the trap turns a miss into a crash.
        if (!entry) __builtin_trap();
        engine::ZLInflater inflater(catalog.storedBytes(*entry), entry->uncompressedSize);
        inflater.inflateUpTo(enough);
    }
    return 0;
}
