#pragma once

#include "engine/xml/XMLReader.h"

#include <string>

namespace engine {

/// Finds the package file that META-INF/container.xml names first.
class ContainerFileReader : public XMLReader {
public:
    /// Relative to the book's root; empty when there is none.
    const std::string& fullPath() const { return fullPath_; }

protected:
    void onStartTag(const char* tag, const char** attributes) override;

private:
    std::string fullPath_;
};

}
