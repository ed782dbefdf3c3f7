/*
 * Makes a uniquely named folder under the system's temporary path and removes it with all its
 * content at the end.
 */
#include "tests/engine/support/TemporaryFolder.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace engine::test {

TemporaryFolder::TemporaryFolder() {
    folder = (std::filesystem::temp_directory_path() / "engine.XXXXXX").string();
    // Replaces the six X in the string itself, so folder then holds the real name.
    mkdtemp(folder.data());
}

TemporaryFolder::~TemporaryFolder() {
    // With an error code remove_all reports failure without throwing, which a destructor must not
    // do.
    std::error_code error;
    std::filesystem::remove_all(folder, error);
}

std::string TemporaryFolder::write(const std::string& name, std::string_view content) const {
    const std::filesystem::path path = std::filesystem::path(folder) / name;
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary).write(content.data(), static_cast<std::streamsize>(content.size()));
    return path.string();
}

}
