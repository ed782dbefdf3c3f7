#pragma once

#include "engine/epub/EpubPackage.h"
#include "engine/xml/XMLReader.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Reads the package file of a book: its metadata, its files and their order.
class COpfReader : public XMLReader {
public:
    /// Files outside of the book are left out. A package that could not be read lists no files.
    static EpubPackage read(const std::string& path, const std::string& bookPath);

protected:
    void onStartTag(const char* tag, const char** attributes) override;
    void onEndTag(const char* tag) override;
    void onText(const char* text, std::size_t length) override;

private:
    enum class Section { Outside, Manifest, Spine, Guide, Tour, Metadata };
    enum class Collecting { Nothing, Title, Language, Identifier, Layout, Orientation };
    struct ItemReference {
        std::string id;
        std::string properties;
    };

    COpfReader(const std::string& path, const std::string& bookPath);

    std::string usualName(std::string_view tag) const;
    void findDescriptionPrefix(const char** attributes);
    void startSection(std::string_view name, const char** attributes);
    void chooseNavigation();
    void chooseCover();
    void readItem(const char** attributes);
    void readItemReference(const char** attributes);
    void addPage(const ItemReference& item);
    void readGuideReference(const char** attributes);
    void readSite(const char** attributes);
    void readMetadata(std::string_view name, const char** attributes);
    void readMeta(std::string_view name, std::string_view content);
    void finishText();

    /// Where a link of the package leads; empty when that is outside of the book.
    std::string resolved(const char* link) const;

    EpubPackage package;
    std::string baseFolder;
    std::string bookPath;

    /// Of the spine, which may stand before the files that it names.
    std::vector<ItemReference> spineItems;
    std::size_t items = 0, references = 0; // so far, of the manifest and the guide
    std::string descriptionPrefix;         // of the tags that tell title and identifier, if it isn't "dc"
    std::string navigationId;
    std::string coverId;

    Section section = Section::Outside;
    Collecting collecting = Collecting::Nothing;
    std::string text;
    std::string uniqueIdentifierId;
    bool isUniqueIdentifier = false;
};

}
