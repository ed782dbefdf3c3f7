#pragma once

#include <cstdio>
#include <string>
#include <string_view>

namespace engine {

/// Writes a file: to a temporary one beside it, which takes the file's place only after everything was
/// written and closed well.
class ZLOutputStream {
public:
    explicit ZLOutputStream(std::string path);
    ~ZLOutputStream();
    ZLOutputStream(const ZLOutputStream&) = delete;
    ZLOutputStream& operator=(const ZLOutputStream&) = delete;

    bool open();
    void write(std::string_view bytes);

    /// Whether the file now holds what was written. After a failure it holds what it held before.
    bool close();

private:
    std::string path;
    std::string temporaryPath;
    std::FILE* file = nullptr;
    bool failed = false;
};

}
