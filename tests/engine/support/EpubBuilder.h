#pragma once

#include "tests/engine/support/ZipWriter.h"

#include <map>
#include <string>
#include <string_view>

namespace engine::test {

/// Builds a small EPUB book: container, package file and navigation file around the given pages. The package
/// lies in the folder "OEBPS", which all file names are relative to.
class EpubBuilder {
public:
    /// The file becomes the next page of the book.
    EpubBuilder& page(const std::string& name, std::string_view body);

    /// Any other file of the book.
    EpubBuilder& file(const std::string& name, std::string_view mediaType, std::string_view content,
                      std::string_view attributes = {});

    /// A file outside of the package, by its path in the archive.
    EpubBuilder& rootFile(const std::string& path, std::string_view content);

    EpubBuilder& metadata(std::string_view xml);
    EpubBuilder& guide(std::string_view xml);
    EpubBuilder& spineItem(std::string_view xml);
    EpubBuilder& navigation(std::string_view points);

    /// By path in the archive.
    const std::map<std::string, std::string>& files();
    std::string archive();

private:
    std::map<std::string, std::string> content;
    std::string metadataXml;
    std::string manifest;
    std::string spine;
    std::string guideXml;
    std::string points;
    int fileCount = 0;
};

}
