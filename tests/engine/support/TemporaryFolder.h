#pragma once

#include <string>
#include <string_view>

namespace engine::test {

/// A folder that goes with this object.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::string& path() const { return folder; }

    /// Writes a file, with the folders above it, and answers its path.
    std::string write(const std::string& name, std::string_view content) const;

private:
    std::string folder;
};

}
