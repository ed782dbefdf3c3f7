#pragma once

#include <string>

namespace engine {

// Installed by the program around the engine when a book's files must be read its way.
class IResourceReader {
public:
    virtual ~IResourceReader() = default;

    // False when there is no such file.
    virtual bool readFile(const std::string& path, std::string& data) = 0;
};

}
