#pragma once

#include "engine/epub/EpubPackage.h"
#include "engine/epub/NavEntry.h"
#include "engine/files/FileContent.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

namespace engine {

/// What was read of one book. Never changes.
struct EpubBookData;

/// The EPUB book that the engine shows. Opening reads everything first and then replaces the book before in
/// one step, so other threads may ask at any time; each answer belongs to the caller.
class CEpubBook {
public:
    /// The engine's book type of EPUB books; covers are answered for this type only.
    static constexpr int epubType = 1;

    CEpubBook();
    ~CEpubBook();

    /// Opens a book file or an unpacked book's folder. False when it holds no readable package; the object is
    /// then empty.
    bool open(const std::string& path);

    /// These look into any book and leave the open one as it is.
    static std::u16string readTitle(const std::string& path);
    static bool readIsComic(const std::string& path);

    std::string bookPath() const;
    std::u16string title() const;
    /// As tags name one: "fr-CA". Empty when the package names none.
    std::string language() const;
    std::vector<std::string> spine() const;
    Outline outline() const;

    /// The spine's file that the path names, whatever the case of its letters; other paths come back as they
    /// are.
    std::string spineFile(const std::string& path) const;

    /// As set for the spine file, or else nothing special.
    Rendition spineRendition(const std::string& file) const;
    int spineLayout(const std::string& file) const { return static_cast<int>(spineRendition(file).layout); }
    int spineOrientation(const std::string& file) const {
        return static_cast<int>(spineRendition(file).orientation);
    }
    Rendition renditionDefaults() const;

    /// Empty when the book has none.
    std::string coverImage() const;
    std::string coverPage() const;

    /// Books of the maker's revisions up to 1.3 are read without the style sheets that their chapters link
    /// to.
    bool isRevisionUpTo13() const;
    std::string bookRevision() const;
    std::string planWeight() const;
    bool isComic() const;
    bool allowsTts() const;
    bool allowsSimToTrad() const;

    /// Whether the path lies in the open book: links may not lead a reader out of it.
    bool contains(const std::string& path) const;

    /// The font as the standard's obfuscation hid it; other fonts come back as they are.
    FileContent deobfuscateFont(const FileContent& file, const std::string& path) const;

    std::atomic<int> bookType{epubType};

private:
    std::shared_ptr<const EpubBookData> data() const;

    mutable std::mutex mutex;
    std::shared_ptr<const EpubBookData> current;
};

}
