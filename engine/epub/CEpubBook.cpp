#include "engine/epub/CEpubBook.h"

#include "engine/base/Log.h"
#include "engine/epub/COpfReader.h"
#include "engine/epub/ContainerFileReader.h"
#include "engine/epub/EpubBookData.h"
#include "engine/epub/FontObfuscation.h"
#include "engine/epub/NCXReader.h"
#include "engine/epub/NavPageReader.h"
#include "engine/epub/OldFixedPages.h"
#include "engine/files/ZLFile.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <unordered_map>

namespace engine {

namespace {

constexpr std::string_view lastRevisionWithoutLinkedSheets = "1.3";

/// Empty unless there is exactly one.
std::string findOnlyPackageFile(const ZLDir& root) {
    std::vector<std::string> names = root.listFiles(false);
    std::erase_if(names, [](const std::string& name) {
        return !toLowerCase(name).ends_with(".opf") || startsWithIgnoreCase(name, "__MACOSX/");
    });
    return names.size() == 1 ? ZLFile(root.itemPath(names.front())).path() : std::string();
}

/// The package file that the book's container names, or an empty path. Where there is none such, the only one
/// in the book.
std::string findPackageFile(const ZLDir& root) {
    ContainerFileReader container;
    container.readFile(root.itemPath("META-INF/container.xml"));
    const std::string& named = container.fullPath();
    std::string path = ZLFile(root.itemPath(named)).path();
    if (!ZLFile(path).exists()) path = ZLFile(root.itemPath(percentDecode(named))).path();
    if (named.empty() || !ZLFile(path).exists()) path = findOnlyPackageFile(root);
    return ZLFSManager::isInside(path, root.path()) ? path : std::string();
}

std::optional<EpubPackage> readPackage(const ZLDir& root) {
    const std::string packageFile = findPackageFile(root);
    if (packageFile.empty()) return std::nullopt;
    EpubPackage package = COpfReader::read(packageFile, root.path());
    if (package.fileToMediaType.empty() && package.idToFile.empty()) return std::nullopt;
    return package;
}

std::optional<EpubPackage> readPackage(const std::string& bookPath) {
    const auto root = ZLFile(bookPath).directory();
    return root ? readPackage(*root) : std::nullopt;
}

/// The maker's file holds a line such as "version=1.4".
std::string readRevision(const ZLDir& root) {
    const FileContent file = readFileContent(root.itemPath("velmora"));
    const std::string_view text = file.bytes().substr(0, file.bytes().find('\0'));
    return std::string(stripLineBreaks(text.substr(text.find('=') + 1)));
}

/// As the spine has the file: links may name it in capitals, or in a folder where it isn't.
std::string spineSpelling(const EpubPackage& package, const std::string& file) {
    if (package.spineIndex.contains(file)) return file;
    const std::string lowerCase = toLowerCase(file);
    if (const auto found = package.spineSpelling.find(lowerCase); found != package.spineSpelling.end())
        return found->second;
    const auto named = package.spineByName.find(std::string(withoutFolder(lowerCase)));
    const bool isElsewhere = named != package.spineByName.end() && !named->second.empty();
    return isElsewhere && !ZLFile(file).exists() ? named->second : file;
}

Outline readOutline(const EpubPackage& package, const std::string& bookPath) {
    std::string source = package.tocFile;
    Outline outline = source.empty() ? Outline() : NCXReader::read(source);
    // Some books have the older kind only because it must be there.
    const bool saysLittle = outline.size() < 2 && !package.navigationPage.empty();
    Outline newer = saysLittle ? NavPageReader::read(package.navigationPage) : Outline();
    if (newer.size() > outline.size()) {
        source = package.navigationPage;
        outline = std::move(newer);
    }
    std::unordered_map<std::string, std::string> files; // many entries may lead to the same one
    for (NavEntry& entry : outline) {
        if (entry.file.empty() && entry.fragment.empty()) continue;
        const auto [file, isNew] = files.try_emplace(entry.file);
        if (isNew) {
            const std::string path = entry.file.empty() ? source : resolveHref(source, entry.file, false);
            if (ZLFSManager::isInside(path, bookPath)) file->second = spineSpelling(package, path);
        }
        entry.file = file->second;
    }
    return outline;
}

std::vector<std::string> findHiddenFonts(const ZLDir& root) {
    std::vector<std::string> fonts;
    const std::string declarations = root.itemPath("META-INF/encryption.xml");
    if (!ZLFile(declarations).exists()) return fonts;
    for (const std::string& font : ObfuscationReader::readFonts(declarations)) {
        fonts.push_back(ZLFile(root.itemPath(font)).path());
    }
    return fonts;
}

std::shared_ptr<const EpubBookData> readBook(const std::string& path) {
    const auto root = ZLFile(path).directory();
    std::optional<EpubPackage> package = root ? readPackage(*root) : std::nullopt;
    if (!package) return nullptr;

    auto book = std::make_shared<EpubBookData>();
    book->bookPath = root->path();
    book->outline = readOutline(*package, root->path());
    if (!package->namesLayout && !package->isCalledFixed) package->isCalledFixed = asksForFixedPages(*root);
    book->package = std::move(*package);
    book->revision = readRevision(*root);
    book->planWeight = readFileContent(root->itemPath("zqbinfo")).bytes();
    book->hiddenFonts = findHiddenFonts(*root);
    return book;
}

const std::shared_ptr<const EpubBookData>& emptyBook() {
    static const auto book = std::make_shared<const EpubBookData>();
    return book;
}

}

CEpubBook::CEpubBook() : current(emptyBook()) {}
CEpubBook::~CEpubBook() = default;

bool CEpubBook::open(const std::string& path) {
    const std::shared_ptr<const EpubBookData> book = readBook(path);
    if (!book) logProblem(path, "holds no readable package");
    const std::lock_guard lock(mutex);
    current = book ? book : emptyBook();
    return book != nullptr;
}

std::shared_ptr<const EpubBookData> CEpubBook::data() const {
    const std::lock_guard lock(mutex);
    return current;
}

std::u16string CEpubBook::readTitle(const std::string& path) {
    const std::optional<EpubPackage> package = readPackage(path);
    return package ? package->title : std::u16string();
}

bool CEpubBook::readIsComic(const std::string& path) {
    const std::optional<EpubPackage> package = readPackage(path);
    return package && package->isComic;
}

std::string CEpubBook::bookPath() const { return data()->bookPath; }
std::u16string CEpubBook::title() const { return data()->package.title; }
std::string CEpubBook::language() const { return data()->package.language; }
std::vector<std::string> CEpubBook::spine() const { return data()->package.spine; }
std::string CEpubBook::spineFile(const std::string& path) const {
    return spineSpelling(data()->package, path);
}
Outline CEpubBook::outline() const { return data()->outline; }
Rendition CEpubBook::renditionDefaults() const { return data()->package.renditionDefaults; }
std::string CEpubBook::bookRevision() const { return data()->package.bookRevision; }
std::string CEpubBook::planWeight() const { return data()->planWeight; }
bool CEpubBook::isComic() const { return data()->package.isComic; }
bool CEpubBook::allowsTts() const { return data()->package.allowsTts; }
bool CEpubBook::allowsSimToTrad() const { return data()->package.allowsSimToTrad; }

Rendition CEpubBook::spineRendition(const std::string& file) const {
    const auto book = data();
    const auto found = book->package.spineIndex.find(file);
    if (found == book->package.spineIndex.end()) return {};
    Rendition rendition = book->package.spineRendition[found->second];
    const bool mayBeFixed = book->package.isCalledFixed && !book->package.namesLayout;
    if (mayBeFixed && looksLikeFixedPage(file)) rendition.layout = PageLayout::PrePaginated;
    return rendition;
}

std::string CEpubBook::coverImage() const {
    return bookType == epubType ? data()->coverImage() : std::string();
}
std::string CEpubBook::coverPage() const {
    return bookType == epubType ? data()->package.coverPage : std::string();
}

bool CEpubBook::isRevisionUpTo13() const {
    const auto book = data();
    return !book->revision.empty() && compareVersions(book->revision, lastRevisionWithoutLinkedSheets) <= 0;
}

bool CEpubBook::contains(const std::string& path) const {
    const auto book = data();
    return !book->bookPath.empty() && ZLFSManager::isInside(path, book->bookPath);
}

FileContent CEpubBook::deobfuscateFont(const FileContent& file, const std::string& path) const {
    const auto book = data();
    const std::vector<std::string>& hidden = book->hiddenFonts;
    if (std::find(hidden.begin(), hidden.end(), ZLFile(path).path()) == hidden.end()) return file;

    std::string font(file.bytes()), byStandard = font;
    obfuscateFont(byStandard, book->package.uniqueIdentifier);
    if (looksLikeFont(byStandard)) return FileContent(std::move(byStandard));

    // Some books were hidden with all of their identifiers in a row.
    obfuscateFont(font, book->package.identifierText);
    return FileContent(std::move(looksLikeFont(font) ? font : byStandard));
}

}
