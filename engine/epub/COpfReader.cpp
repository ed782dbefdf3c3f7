/*
 * Turns a book's package file into an EpubPackage: one parse, then a pass over what it collected.
 * At a start tag the current section decides which method gets the attributes, while text goes
 * through a collecting state that ends at the matching end tag. Spine references and the ids of
 * navigation file and cover are only noted during the parse, because they may stand before the
 * manifest items that give ids their files. They are resolved when the parse is over and the maps
 * of files and types are complete.
 */
#include "engine/epub/COpfReader.h"

#include "engine/base/Log.h"
#include "engine/files/ZLFile.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>

namespace engine {

namespace {

// Nobody has more files or a longer title; each takes time and memory.
constexpr std::size_t mostEntries = 50'000, longestTitle = 200, longestText = 64 << 10;
// In small letters, as readItem lowers a media type before it is stored or compared.
constexpr std::string_view navigationType = "application/x-dtbncx+xml";
// Indexed by the value of Section, so the order must be that of the enum. The empty first name
// belongs to Outside.
constexpr std::string_view sectionNames[] = {"", "manifest", "spine", "guide", "tour", "metadata"};

// Overrides for one page what the package sets for all. The attribute is searched as a whole, so
// the order of its words doesn't matter, and what it doesn't name stays as it came in:
// "rendition:layout-pre-paginated" alone changes the layout and keeps the orientation.
void readRenditionProperties(std::string_view properties, Rendition& rendition) {
    const auto has = [&](std::string_view property) { return containsIgnoreCase(properties, property); };
    if (has("rendition:layout-reflowable")) {
        rendition.layout = PageLayout::Reflowable;
    } else if (has("rendition:layout-pre-paginated")) {
        rendition.layout = PageLayout::PrePaginated;
    }
    if (has("rendition:orientation-auto")) {
        rendition.orientation = PageOrientation::Auto;
    } else if (has("rendition:orientation-landscape")) {
        rendition.orientation = PageOrientation::Landscape;
    } else if (has("rendition:orientation-portrait")) {
        rendition.orientation = PageOrientation::Portrait;
    }
}

// An unknown or empty text leaves the layout as it was.
void readLayout(std::string_view text, PageLayout& layout) {
    if (equalsIgnoreCase(text, "reflowable")) layout = PageLayout::Reflowable;
    if (equalsIgnoreCase(text, "pre-paginated")) layout = PageLayout::PrePaginated;
}

void readOrientation(std::string_view text, PageOrientation& orientation) {
    if (equalsIgnoreCase(text, "auto")) orientation = PageOrientation::Auto;
    if (equalsIgnoreCase(text, "portrait")) orientation = PageOrientation::Portrait;
    if (equalsIgnoreCase(text, "landscape")) orientation = PageOrientation::Landscape;
}

// Gives an empty string for an unknown key, which callers take for "no file". Unlike operator[],
// the search adds nothing to the table.
std::string valueIn(const std::map<std::string, std::string>& table, const std::string& key) {
    const auto found = table.find(key);
    return found == table.end() ? std::string() : found->second;
}

}

EpubPackage COpfReader::read(const std::string& path, const std::string& bookPath) {
    COpfReader reader(path, bookPath);
    reader.readFile(path);
    reader.chooseNavigation();
    reader.chooseCover();
    // Must wait for the end of the parse for the defaults too: a layout that the metadata names
    // behind the spine still counts for its pages.
    for (const ItemReference& item : reader.spineItems)
        reader.addPage(item);
    // A member isn't moved on return by itself; without std::move the whole package would be
    // copied.
    return std::move(reader.package);
}

COpfReader::COpfReader(const std::string& path, const std::string& bookPath)
    : baseFolder(fileFolder(path)), bookPath(bookPath) {
    setHtmlMode(true);
}

/// What the standard calls it, whatever prefix the package has for each of the two namespaces.
std::string COpfReader::usualName(std::string_view tag) const {
    // With "x" as the description prefix, "X:Title" becomes "dc:title" and "opf:item" becomes
    // "item". A bare "title" stays as it is, and readMetadata doesn't take it for the book's
    // title.
    const std::string name = toLowerCase(tag);
    const std::size_t colon = name.find(':');
    if (colon == name.npos) return name;
    const std::string prefix = name.substr(0, colon), ownName = name.substr(colon + 1);
    return prefix == "dc" || prefix == descriptionPrefix ? "dc:" + ownName : ownName;
}

void COpfReader::findDescriptionPrefix(const char** attributes) {
    constexpr std::string_view declaration = "xmlns:", vocabulary = "http://purl.org/dc/elements/";
    // Names and values take turns in the list, and a null ends it.
    for (; attributes[0] && attributes[1]; attributes += 2) {
        const std::string_view name = attributes[0], value = attributes[1];
        // Only the beginning of the address is compared, so the version at its end makes no
        // difference. The prefix is stored in small letters because usualName compares it with a
        // lowered tag.
        if (name.starts_with(declaration) && startsWithIgnoreCase(value, vocabulary))
            descriptionPrefix = toLowerCase(name.substr(declaration.size()));
    }
}

void COpfReader::onStartTag(const char* tag, const char** attributes) {
    // Has to come before usualName: the declaration may stand on the very tag that uses the
    // prefix.
    findDescriptionPrefix(attributes);
    const std::string name = usualName(tag);
    // Also behind a description that lacks end tags.
    const bool isNextSection = name == "manifest" || name == "spine" || name == "guide";
    // A title without an end tag would otherwise keep collecting, and onEndTag would go on waiting
    // for its end. finishText stores what there is, and going outside lets the switch below open
    // the new section.
    if (isNextSection && section != Section::Outside) {
        finishText();
        section = Section::Outside;
    }
    // Wherever they stand: a slip may cost the tag of their section.
    if (name == "item") return readItem(attributes);
    if (name == "itemref") return readItemReference(attributes);
    switch (section) {
    case Section::Outside:
        return startSection(name, attributes);
    // Their entries were taken above, by the tag alone.
    case Section::Manifest:
    case Section::Spine:
        return;
    case Section::Guide:
        return name == "reference" ? readGuideReference(attributes) : void();
    case Section::Tour:
        return name == "site" ? readSite(attributes) : void();
    case Section::Metadata:
        return readMetadata(name, attributes);
    }
}

void COpfReader::startSection(std::string_view name, const char** attributes) {
    if (name == "package") {
        // Only an id stands here. readMetadata compares the id of an identifier with it to find
        // the unique one.
        if (const char* id = attributeValue(attributes, "unique-identifier")) uniqueIdentifierId = id;
    }
    // Starts at 1 to pass over Outside. The index found is the section's value: "spine" is at 2,
    // which is Section::Spine. Other tags, such as the package itself, leave the reader outside.
    for (int i = 1; i < static_cast<int>(std::size(sectionNames)); ++i) {
        if (name == sectionNames[i]) section = static_cast<Section>(i);
    }
    // The section can be Spine here only if this tag has just opened it, since the method is
    // called only while outside.
    const char* toc = section == Section::Spine ? attributeValue(attributes, "toc") : nullptr;
    if (toc) navigationId = toc;
}

/// The spine should name the navigation file; where it names none, the manifest tells it by its type.
void COpfReader::chooseNavigation() {
    // Until now tocFile holds what readItem found by type or by ending. An id that leads nowhere
    // gives an empty name, which has no type, so the found file stays. A named file of another
    // type is taken only if nothing else was found.
    const std::string named = valueIn(package.idToFile, navigationId);
    const bool isSure = valueIn(package.fileToMediaType, named) == navigationType;
    if (isSure || package.tocFile.empty()) package.tocFile = named;
}

/// It is named by its id; some packages give its file instead.
void COpfReader::chooseCover() {
    package.namedCover = valueIn(package.idToFile, coverId);
    if (coverId.empty() || !package.namedCover.empty()) return;
    // Treats a content such as "images/cover.jpg" as a link from the package's folder. It counts
    // only if the manifest lists that file with a media type, as only such files are in the map.
    const std::string file = resolveHref(baseFolder, coverId, true);
    if (package.fileToMediaType.contains(file)) package.namedCover = file;
}

void COpfReader::readItem(const char** attributes) {
    // Counts items without a usable file as well; the 50,001st and later ones are dropped.
    if (++items > mostEntries) return;
    const char* link = attributeValue(attributes, "href");
    const std::string file = link ? resolved(link) : std::string();
    if (file.empty()) return;

    const char* id = attributeValue(attributes, "id");
    const char* mediaTypeAttribute = attributeValue(attributes, "media-type");
    const std::string mediaType = toLowerCase(mediaTypeAttribute ? mediaTypeAttribute : "");
    const char* propertiesAttribute = attributeValue(attributes, "properties");
    const std::string properties = toLowerCase(propertiesAttribute ? propertiesAttribute : "");
    // Of two items with the same id, the later one wins.
    if (id) package.idToFile[id] = file;
    if (mediaTypeAttribute) {
        package.fileToMediaType[file] = mediaType;
        if (mediaType == "text/css") package.styleSheet = file;
        // Replaces a file that an earlier item was taken for by its ending alone. The guess below,
        // in turn, only fills an empty tocFile.
        if (mediaType == navigationType) package.tocFile = file;
    }
    // Some packages call it plain XML.
    if (package.tocFile.empty() && toLowerCase(file).ends_with(".ncx")) package.tocFile = file;
    for (const std::string_view property : splitString(properties, " ")) {
        if (property == "nav") package.navigationPage = file;
        // Takes the same way as the meta tag "cover", so that chooseCover handles both; the one
        // read last stands.
        if (property == "cover-image" && id) coverId = id;
    }
}

void COpfReader::readItemReference(const char** attributes) {
    const char* id = attributeValue(attributes, "idref");
    const char* properties = attributeValue(attributes, "properties");
    if (id && spineItems.size() < mostEntries) spineItems.push_back({id, properties ? properties : ""});
}

// Keeps the tables in step: a file's number in spineIndex is its place in both spine and
// spineRendition, so a page must be added to all of them or to none.
void COpfReader::addPage(const ItemReference& item) {
    const std::string file = valueIn(package.idToFile, item.id);
    // An id that the manifest lacks gives no file. Pages left out here take no number, so the
    // numbers have no gaps.
    if (file.empty() || file.find("paytip") != std::string::npos) return;
    // The number is the size before the page is added, 0 for the first. For a file that is already
    // there emplace changes nothing, so a page named twice keeps its first place and rendition.
    if (!package.spineIndex.emplace(file, static_cast<int>(package.spine.size())).second) return;

    // A copy, so that the properties of one page don't reach the next.
    Rendition rendition = package.renditionDefaults;
    readRenditionProperties(item.properties, rendition);
    package.spine.push_back(file);
    // Of files that differ only in capitals, the first spelling stays.
    const std::string lowerCase = toLowerCase(file);
    package.spineSpelling.emplace(lowerCase, file);
    // For "a/1.html" and "b/1.html" the name "1.html" can't tell which is meant, so the second
    // empties the entry. It isn't erased, or a third file of that name would fill it again.
    const auto [sameName, isFirst] = package.spineByName.emplace(withoutFolder(lowerCase), file);
    if (!isFirst) sameName->second.clear();
    package.spineRendition.push_back(rendition);
}

void COpfReader::readGuideReference(const char** attributes) {
    if (++references > mostEntries) return;
    const char* link = attributeValue(attributes, "href");
    const std::string file = link ? resolved(link) : std::string();
    if (file.empty()) return;

    // A reference without a title isn't listed in the guide, but may still name the contents or
    // the cover below.
    if (const char* title = attributeValue(attributes, "title")) package.guide.emplace_back(title, file);
    const char* typeAttribute = attributeValue(attributes, "type");
    const std::string type = toLowerCase(typeAttribute ? typeAttribute : "");
    const bool isImage = type == "other.ms-coverimage-standard" ||
                         valueIn(package.fileToMediaType, file).starts_with("image/");
    // Only stands in where no item of the manifest has the property "nav".
    if (type == "toc" && package.navigationPage.empty()) package.navigationPage = file;
    // Page and image are set together, so both belong to the same reference. A cover that isn't a
    // picture empties coverImage, and findCover later looks for one inside the page.
    if (type != "cover" && type != "other.ms-coverimage-standard") return;
    package.coverPage = file;
    package.coverImage = isImage ? ZLFile(file).path() : std::string();
}

void COpfReader::readSite(const char** attributes) {
    const char* title = attributeValue(attributes, "title");
    const char* link = attributeValue(attributes, "href");
    if (title && link && package.tourSites.size() < mostEntries)
        package.tourSites.emplace_back(title, percentDecode(link));
}

void COpfReader::readMetadata(std::string_view name, const char** attributes) {
    // Tags within a title or another collected text start nothing of their own; their text joins
    // the one being collected.
    if (collecting != Collecting::Nothing) return;
    text.clear();
    if (name == "dc:title") {
        collecting = Collecting::Title;
    } else if (name == "dc:language") {
        collecting = Collecting::Language;
    } else if (name == "dc:identifier") {
        collecting = Collecting::Identifier;
        const char* id = attributeValue(attributes, "id");
        // Kept for finishText, because the identifier's text comes only after its start tag.
        isUniqueIdentifier = id && id == uniqueIdentifierId;
    } else {
        // A tag with name and content is complete in its attributes. One with a property has its
        // value as text, so that must be collected first.
        const char* metaName = attributeValue(attributes, "name");
        const char* content = attributeValue(attributes, "content");
        if (metaName && content) readMeta(metaName, content);

        const char* property = attributeValue(attributes, "property");
        if (property && equalsIgnoreCase(property, "rendition:layout")) collecting = Collecting::Layout;
        if (property && equalsIgnoreCase(property, "rendition:orientation"))
            collecting = Collecting::Orientation;
    }
}

void COpfReader::readMeta(std::string_view name, std::string_view content) {
    if (equalsIgnoreCase(name, "cover")) coverId = content;
    if (equalsIgnoreCase(name, "fixed-layout")) package.isCalledFixed = equalsIgnoreCase(content, "true");
    if (equalsIgnoreCase(name, "velmora-book-revision")) package.bookRevision = content;
    if (equalsIgnoreCase(name, "zq-catagory") && equalsIgnoreCase(content, "comic")) package.isComic = true;
    // Permissions start as true and are withdrawn by a content other than "true"; without the tag
    // they stay.
    if (equalsIgnoreCase(name, "zq-sim2tra") && !equalsIgnoreCase(content, "true"))
        package.allowsSimToTrad = false;
    if (equalsIgnoreCase(name, "zq-tts") && !equalsIgnoreCase(content, "true")) package.allowsTts = false;
}

void COpfReader::onText(const char* piece, std::size_t length) {
    if (collecting == Collecting::Nothing) return;
    // Takes only what still fits into 65,536 bytes: with 65,000 held, a piece of 1,000 adds 536.
    // The inner minimum keeps the unsigned subtraction from wrapping round to a huge number.
    text.append(piece, std::min(length, longestText - std::min(longestText, text.size())));
}

void COpfReader::onEndTag(const char* tag) {
    const std::string name = usualName(tag);
    // The end of a tag inside a title is passed over. Layout and orientation aren't checked, since
    // they were recognised by an attribute and not by the name of their tag.
    const bool isOtherTag = (collecting == Collecting::Title && name != "dc:title") ||
                            (collecting == Collecting::Language && name != "dc:language") ||
                            (collecting == Collecting::Identifier && name != "dc:identifier");
    if (isOtherTag) return;
    if (collecting != Collecting::Nothing) return finishText();
    if (section != Section::Outside && name == sectionNames[static_cast<int>(section)])
        section = Section::Outside;
}

// Called at the end tag, or by onStartTag when a new section begins without one. With nothing
// collected it changes nothing.
void COpfReader::finishText() {
    switch (collecting) {
    case Collecting::Title:
        if (!package.title.empty()) package.title += u' '; // a subtitle
        utf8ToUtf16Array(text, package.title);
        cutText(package.title, longestTitle);
        break;
    case Collecting::Language:
        // A blank language leaves the field empty, so the next one can still fill it.
        if (package.language.empty()) package.language = trimWhiteSpace(text);
        break;
    case Collecting::Identifier:
        package.identifierText += text;
        if (isUniqueIdentifier) package.uniqueIdentifier = text;
        break;
    case Collecting::Layout:
        // Becomes the default that addPage gives to each page before it reads the page's own
        // properties.
        readLayout(trimWhiteSpace(text), package.renditionDefaults.layout);
        package.namesLayout = true;
        break;
    case Collecting::Orientation:
        readOrientation(trimWhiteSpace(text), package.renditionDefaults.orientation);
        break;
    case Collecting::Nothing:
        break;
    }
    collecting = Collecting::Nothing;
}

std::string COpfReader::resolved(const char* link) const {
    std::string file = findLinkedFile(baseFolder, link, true);
    // Checked after resolving, since only the full path shows where "../" leads. Remote addresses
    // pass; for other files outside of the book the result is empty, and the callers drop the
    // entry.
    if (isRemoteUrl(file) || ZLFSManager::isInside(file, bookPath)) return file;
    logProblem(bookPath, "names a file outside of the book: " + file);
    return {};
}

}
