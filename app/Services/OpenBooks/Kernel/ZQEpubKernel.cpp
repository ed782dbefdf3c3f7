/*
 * Answers questions about EPUB books, single HTML files and chapter folders by way of the one
 * engine object that all these kernels share. A method that needs the open book first gets the
 * right to the engine with useEngine(), keeps it in a local until it returns, and gives a neutral
 * answer when that right is empty. The structure is built in three steps: files from the package,
 * chapters from the contents, then titles carried from chapters to files. Chapters and files refer
 * to each other by outlineIndex and chapterIndex. The weight of pictures, set by a reading plan,
 * decides later whether kept text counts may still be used.
 */
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"

#include "app/Services/OpenBooks/Kernel/ImageScaling.h"
#include "app/Services/OpenBooks/Kernel/ScreenPixels.h"
#include "engine/entry/CEpubInterface.h"
#include "engine/epub/CEpubBook.h"
#include "engine/files/FileContent.h"
#include "engine/files/ZLFile.h"
#include "platform/core/Log.h"
#include "platform/core/PictureReader.h"

#include <QDir>
#include <QFileInfo>
#include <QHash>
#include <QSet>

#include <unordered_map>

namespace {

// One object for the whole process, so its open book may be another kernel's until useEngine() has
// been asked.
engine::CEpubInterface& epub() { return engine::CEpubInterface::getInstance(); }

// The page that asks to buy on. The engine leaves it out of the content files, but not of the contents.
bool isPayTip(const QString& path) { return path.endsWith("paytip.html"); }

// Goes by the suffix alone, in upper or lower case: "a.HTML" is one, "a.htm" isn't.
bool isSinglePage(const QString& path) { return QFileInfo(path).suffix().toLower() == "html"; }

// A serial's chapters lie in it without a package; its reader says which there are.
bool isChapterFolder(const QString& path) {
    // An unpacked EPUB is a folder too, but has META-INF or an .opf file at its top, so the list
    // isn't empty there.
    return QFileInfo(path).isDir() && QDir(path).entryList({"META-INF", "*.opf"}).isEmpty();
}

// Where the entries of the contents lead. Many of them may lead to the same file.
class Targets {
public:
    // The files must be the final list, after the missing ones are taken out, since pages decides
    // which entries stay.
    explicit Targets(const QList<Ref<ZQOutline>>& files) {
        for (const Ref<ZQOutline>& file : files)
            pages << file->documentPath;
    }

    // A trial doesn't have all chapters.
    bool isInBook(const std::string& file) {
        // Remembers the answer by path, so that many entries with the same file look it up on disk
        // once.
        const auto [known, isNew] = existing.try_emplace(file);
        if (isNew) known->second = !isPayTip(QString::fromStdString(file)) && engine::ZLFile(file).exists();
        return known->second;
    }

    // A file that isn't in the book counts as leading somewhere, which keeps the chapters a trial
    // lacks and the pay page in the contents. One that exists but isn't among the pages doesn't
    // count, nor does an empty path.
    bool leadsToPage(const std::string& file) {
        return !file.empty() && (!isInBook(file) || pages.contains(QString::fromStdString(file)));
    }

private:
    // Paths exactly as the outlines have them; entries are compared with them as text.
    QSet<QString> pages;
    std::unordered_map<std::string, bool> existing;
};

// A heading that leads to no page of the book leads to the first chapter below it; any other such entry is
// left out. Chapters that a trial doesn't have stay.
engine::Outline entriesThatLead(Targets& targets) {
    engine::Outline entries = epub().getNavOutlines();
    auto next = entries.end(); // of those that stay
    for (auto entry = entries.end(); entry != entries.begin();) {
        --entry;
        if (!targets.leadsToPage(entry->file)) {
            // The nearest entry that stays lies below this one only if it is deeper. At the same
            // or a smaller depth it belongs to another branch, and its page would be a wrong
            // target.
            if (next == entries.end() || next->depth <= entry->depth) continue;
            entry->file = next->file;
            entry->fragment = next->fragment;
        }
        --next;
        // Moving an entry onto itself could empty its strings, hence the test. It is the same
        // place as long as nothing has been dropped.
        if (next != entry) *next = std::move(*entry);
    }
    // What lies before next are dropped entries and places already moved from.
    entries.erase(entries.begin(), next);
    return entries;
}

// parentIndex is the top entry above, not the direct parent: depths 0, 1, 2, 0 give the parents 0,
// 0, 0, 3. A top entry is its own parent.
QList<Ref<ZQOutline>> readChapters(const QList<Ref<ZQOutline>>& files) {
    QList<Ref<ZQOutline>> chapters;
    int topIndex = 0;
    Targets targets(files);
    for (const engine::NavEntry& entry : entriesThatLead(targets)) {
        const auto chapter = make<ZQOutline>();
        chapter->text = QString::fromStdU16String(entry.label);
        chapter->documentPath = QString::fromStdString(entry.file);
        chapter->anchorLabel = QString::fromStdString(entry.fragment);
        chapter->level = entry.depth;
        chapter->isExist = targets.isInBook(entry.file);
        chapter->chapterIndex = int(chapters.size());
        if (entry.depth == 0) topIndex = chapter->chapterIndex;
        chapter->parentIndex = topIndex;
        chapters << chapter;
    }
    return chapters;
}

bool isMissing(const Ref<ZQOutline>& file) {
    return !engine::ZLFile(file->documentPath.toStdString()).exists();
}

// A trial's package names all chapters of the book, and may end with the contents. In a whole book one that
// is missing between others is damage, and has a page that says so.
QList<Ref<ZQOutline>> readFiles(bool isTrial) {
    QList<Ref<ZQOutline>> files;
    int index = 0;
    for (const std::string& path : epub().getHtmlFileList()) {
        const auto file = make<ZQOutline>();
        file->documentPath = QString::fromStdString(path);
        // Numbered before anything is taken out, so the numbers stay those of the engine's list.
        // If the second of three files is missing in a trial, 0 and 2 remain, and the position in
        // the list is no longer the outlineIndex; positionInOutlines() translates.
        file->outlineIndex = index++;
        files << file;
    }
    if (isTrial) files.removeIf(isMissing);
    // Applies to whole books as well: missing files at the end go, while one between others stays.
    while (!files.isEmpty() && isMissing(files.last()))
        files.removeLast();
    return files;
}

// A file goes by the title of the chapter that begins in it, else by that of the file before.
void nameFiles(const QList<Ref<ZQOutline>>& files, const QList<Ref<ZQOutline>>& chapters) {
    QHash<QString, ZQOutline*> fileAt;
    for (const Ref<ZQOutline>& file : files)
        fileAt[file->documentPath] = file.get();

    QHash<const ZQOutline*, const ZQOutline*> chapterOf;
    QString pathBefore;
    for (const Ref<ZQOutline>& chapter : chapters) {
        const ZQOutline* file = fileAt.value(chapter->documentPath);
        // An entry with an anchor in the same file as the entry before begins somewhere inside
        // that file and must not rename it. The first entry of a file names it even with an
        // anchor. Without an anchor a later entry replaces an earlier one, so a chapter wins over
        // the part heading that borrowed its page.
        const bool isInside = !chapter->anchorLabel.isEmpty() && chapter->documentPath == pathBefore;
        pathBefore = chapter->documentPath;
        // The chapter's file isn't among the files, so there is no outlineIndex to give it.
        // pathBefore has to be set before this, as it is about entries, not files.
        if (!file) continue;
        chapter->outlineIndex = file->outlineIndex;
        if (!isInside) chapterOf[file] = chapter.get();
    }

    const ZQOutline* current = nullptr;
    for (const Ref<ZQOutline>& file : files) {
        current = chapterOf.value(file.get(), current);
        // Files ahead of the first chapter, such as a cover page, keep an empty title.
        if (!current) continue;
        file->text = current->text;
        file->chapterIndex = current->chapterIndex;
    }
}

}

engine::CInterface& ZQEpubKernel::engineFace() const { return epub(); }

bool ZQEpubKernel::openInEngine(const QString& path) {
    // These have no package to load; the engine gets their files by path through paramsFor().
    if (isSinglePage(path) || isChapterFolder(path)) return true;
    return epub().loadEpubContext({path.toStdString(), engine::BookType::Epub});
}

engine::CEBookParams ZQEpubKernel::paramsFor(const ZQOutline& outline, int pageNumber) const {
    engine::CEBookParams params(outline.documentPath.toStdString(), engine::BookType::Epub);
    params.setPageIndex(pageNumber);
    return params;
}

// A page in the colour of paper leaves the book its own colours.
std::pair<int, int> ZQEpubKernel::engineColors(const ZQPageStyle& style) const {
    // Compared with the first colour only, but both are then given up, so that the book's text
    // colour isn't mixed with a foreign page colour.
    constexpr int paper = 0xf6f5f1;
    const auto colors = ZQEngineKernel::engineColors(style);
    return colors.first == paper ? std::pair(-1, -1) : colors;
}

// Called by knownStructure(), which keeps the result, so isTrial has no effect on a structure
// already read. An empty result is kept as well.
ZQKernel::Structure ZQEpubKernel::readStructure() {
    const EngineUse use = useEngine();
    if (!use || isChapterFolder(documentPath())) return {};
    if (isSinglePage(documentPath())) {
        const auto page = make<ZQOutline>();
        page->documentPath = documentPath();
        return {{page}, {}};
    }
    const QList<Ref<ZQOutline>> files = readFiles(isTrial);
    // Chapters are chosen by the files that are left, and nameFiles() needs both lists, hence the
    // order.
    Structure structure{files, readChapters(files)};
    nameFiles(structure.outlines, structure.chapters);
    return structure;
}

QString ZQEpubKernel::getBookName() {
    return QString::fromStdU16String(epub().getBookName(documentPath().toStdString()));
}

// Opens the book in an object of its own instead of the shared engine, which is why it needs no
// open book and pushes none out.
QImage ZQEpubKernel::coverOfBook(const QString& path, QSizeF size) {
    engine::CEpubBook book;
    if (!book.open(path.toStdString())) return {};
    const engine::FileContent file = engine::readFileContent(book.coverImage());
    const std::string_view bytes = file.bytes();
    // The reader is given twice the wanted size as its limit, and scaleTo() does the rest from
    // there: for 100 by 150 that is 200 by 300.
    const QImage cover = PictureReader::imageIn({bytes.data(), qsizetype(bytes.size())}, (2 * size).toSize());
    return cover.isNull() ? cover : scaleTo(cover, size);
}

// A damaged book may name files that it doesn't have. Those of a serial can be fetched.
bool ZQEpubKernel::hasContent() {
    // Has to come before useEngine(): outlines() may have to read the structure, which asks for
    // the engine itself, and who holds the right must not ask again.
    const QList<Ref<ZQOutline>> files = outlines();
    const EngineUse use = useEngine();
    return use && std::ranges::any_of(files, [](const Ref<ZQOutline>& file) {
               return !file->chapterId.isEmpty() || engine::ZLFile(file->documentPath.toStdString()).exists();
           });
}

bool ZQEpubKernel::onlySupportLandscape() {
    const EngineUse use = useEngine();
    return use && epub().onlySupportLandscape().orientation == engine::PageOrientation::Landscape;
}

bool ZQEpubKernel::isTTSSupported() {
    const EngineUse use = useEngine();
    return use && epub().isTTSSupported();
}

bool ZQEpubKernel::isBig5Supported() {
    const EngineUse use = useEngine();
    return use && epub().isBig5Supported();
}

QString ZQEpubKernel::bookModVersion() {
    const EngineUse use = useEngine();
    return use ? QString::fromStdString(epub().getBookModVersion()) : QString();
}

QString ZQEpubKernel::readPlanWeight() {
    const EngineUse use = useEngine();
    return use ? QString::fromStdString(epub().getReadPlanWeight()) : QString();
}

// The counted layout answers without the engine, and is asked by position in the list, not by
// outlineIndex. Without a layout the engine looks the anchor up. A negative answer from either
// becomes page 0.
int ZQEpubKernel::getPageIndexByAnchor(const QString& anchor, const Ref<ZQOutline>& outline) {
    if (!outline || anchor.isEmpty()) return 0;
    if (const auto layout = layoutCache())
        return std::max(0, layout->getPageIndexByAnchor(anchor, positionInOutlines(outline->outlineIndex)));
    const EngineUse use = useEngine();
    return use ? std::max(0, epub().getPageIndexByAnchor(paramsFor(*outline), anchor.toStdString())) : 0;
}

std::optional<ZQClickResult> ZQEpubKernel::clickOnPage(const ZQPageModelProtocol& page, QPointF point) {
    // Without an outline there are no params to ask with, so the empty right stands for "no hit"
    // and the dereference below isn't reached.
    const EngineUse use = page.outline ? useEngine() : EngineUse();
    engine::CClickResult click;
    const bool isHit =
        use && epub().clickOnPage(paramsFor(*page.outline, page.pageNumber), enginePoint(point), click);
    const bool isPlainText = click.type == engine::ClickNothing && click.aType == engine::LinkType::None;
    if (!isHit || isPlainText) {
        LogDebug("未点击到组件!");
        return {};
    }
    ZQClickResult result;
    result.type = click.type;
    result.AType = click.aType;
    result.isHttpUrl = click.isHttpUrl;
    result.url = result.imgSrc = QString::fromStdString(click.url);
    result.href = QString::fromStdString(click.href);
    result.tagId = QString::fromStdString(click.tagId);
    result.anchorPageIndex = click.anchorPageIndex;
    result.audioControls = click.audioControls;
    result.audioAutoPlay = click.audioAutoPlay;
    result.audioLoop = click.audioLoop;
    result.bounds = pointRect(click.bounds);
    // The text of these two may hold a backslash followed by an n, two characters, which becomes a
    // real line break.
    if (click.type == engine::ClickBodyPicture || click.type == engine::ClickFootnote)
        result.text = QString::fromStdU16String(click.text).replace("\\n", "\n");
    if (result.showsPicture()) {
        // Works while the right is held, because imageWithFilePath() doesn't ask for it.
        const QImage picture = imageWithFilePath(result.url);
        if (!picture.isNull()) result.images << picture;
    }
    return result;
}

QImage ZQEpubKernel::imageWithFilePath(const QString& path, QSize most) {
    std::string data;
    if (!epub().readResourceData(path.toStdString(), data)) return {};
    return PictureReader::imageIn(QByteArray::fromStdString(data), most);
}

bool ZQEpubKernel::saveFile(const QString& path, const QString& destination) {
    return epub().saveFileToDisk(path.toStdString(), destination.toStdString());
}

void ZQEpubKernel::calcEndElementIndexByReadRate(int startFile, int startElement, float rate, int total,
                                                 float weight, int& endFile, int& endElement) {
    // Kept even when no book can be opened. From here on weightedTextCount() measures with this
    // weight.
    imageWeight = weight;
    endFile = endElement = -1;
    const EngineUse use = useEngine();
    if (use)
        epub().calcEndElementIndexByReadRate(startFile, startElement, total, endFile, endElement,
                                             engine::BookType::Epub, rate, weight);
}

float ZQEpubKernel::calcReadRate(int startFile, int startElement, int endFile, int endElement, int total,
                                 float weight) {
    const EngineUse use = useEngine();
    return use ? epub().calcReadRate(startFile, startElement, endFile, endElement, total,
                                     engine::BookType::Epub, weight)
               : 0;
}

// Without a book or an outline the index comes back unweighted, so -1 for a whole file stays -1.
int ZQEpubKernel::convertIndexToWeightedIndex(const Ref<ZQOutline>& outline, int elementIndex, float weight) {
    const EngineUse use = outline ? useEngine() : EngineUse();
    return use ? epub().convertIndexToWeightedIndex(paramsFor(*outline), elementIndex, weight) : elementIndex;
}

// Doesn't ask for the engine, so the caller must hold the right already. Uses the usual weight
// whatever the plan says, so that kept counts stay comparable.
int ZQEpubKernel::measureText(const ZQOutline& outline) {
    return epub().convertIndexToWeightedIndex(paramsFor(outline), -1, usualImageWeight);
}

// Asks for the engine itself, so the caller must not hold the right. The outline's own count comes
// first unless measuresAlways is set, then the kept one, which fits the usual weight 2 only: with
// a weight of 3 a kept 5000 is passed over and the file measured again.
int ZQEpubKernel::weightedTextCount(const ZQOutline& outline, int kept) {
    if (!measuresAlways && outline.weightedTextCount >= 0) return outline.weightedTextCount;
    if (imageWeight == usualImageWeight && kept >= 0) return kept;
    const EngineUse use = useEngine();
    return use ? epub().convertIndexToWeightedIndex(paramsFor(outline), -1, imageWeight) : -1;
}

#include "moc_ZQEpubKernel.cpp"
