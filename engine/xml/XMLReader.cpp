/*
 * Reports a document to the overridden operations, from one of two sources. In HTML mode the
 * repair is given a SoundMarkup that calls Events; unless declarations are kept, that is the whole
 * reading. Other documents, and HTML with declarations kept, go through expat, whose handlers lead
 * to the same startTag, endTag and onText. All paths share depth, openElements and the two stop
 * flags, which parseBuffer resets for each document.
 */
#include "engine/xml/XMLReader.h"

#include "engine/base/Cancelling.h"
#include "engine/base/Log.h"
#include "engine/files/ZLFile.h"
#include "engine/text/Strings.h"
#include "engine/xml/DocumentEncoding.h"
#include "engine/xml/MarkupRepair.h"
#include "engine/xml/SoundMarkup.h"

#include <expat.h>
#include <limits>
#include <memory>

namespace engine {

namespace {

/// Elements nested deeper are left out, though not their text, so that no page can make a tree too deep to
/// walk.
constexpr std::size_t deepestElement = 1000;

/// The document ended while something was open: what there is was read.
bool isCutOff(XML_Error error) {
    // Expat gives XML_ERROR_NO_ELEMENTS for an empty document, but also for one that ends before
    // its root element does.
    return error == XML_ERROR_NO_ELEMENTS || error == XML_ERROR_UNCLOSED_TOKEN ||
           error == XML_ERROR_PARTIAL_CHAR || error == XML_ERROR_UNCLOSED_CDATA_SECTION;
}

}

struct XMLReader::Events final : SoundMarkup::Listener {
    explicit Events(XMLReader& reader) : reader(reader) {}

    void startTag(SoundMarkup::Tag& tag) override {
        // Set first, because the reader's startTag goes by the number when it decides whether to
        // copy the name.
        reader.tagNumber = tag.number;
        reader.startTag(tag.name(), tag.attributes.data());
    }
    void endTag() override {
        // Once the document is cut short, start tags no longer count in depth, so a later end tag
        // would end an outer element by mistake. endOpenElements calls the reader's endTag
        // directly and is not held back here.
        if (!reader.isCutShort) reader.endTag();
    }
    void text(std::string_view text) override {
        if (!hasEnough()) reader.onText(text.data(), text.size());
    }
    bool hasEnough() const override { return reader.interrupted || reader.isCutShort; }

    static Events& of(void* user) { return *static_cast<Events*>(user); }

    XMLReader& reader;
};

void XMLReader::startTag(const char* tag, const char** attributes) {
    if (interrupted || isCutShort) return;
    Cancelling::check();
    const std::size_t outer = depth++;
    // Too deep an element still counts in depth, so that its end tag is matched. The 1001st has
    // outer 1000 and is not reported; its end brings depth back to 1000, which endTag does not
    // report either.
    if (outer >= deepestElement) return;
    // Both lists grow together and keep their entries for later elements. ownNames is a deque
    // because its strings must not move when it grows: openElements points into them.
    if (outer == openElements.size()) {
        openElements.emplace_back();
        ownNames.emplace_back();
    }
    // A tag with the number 0 may be rareTag, whose words the next rare tag overwrites before this
    // element ends.
    openElements[outer] = tagNumber > 0 ? tag : (ownNames[outer] = tag).c_str();
    onStartTag(tag, attributes);
}

/// Of the innermost element.
void XMLReader::endTag() {
    // An end tag with nothing open is ignored, which also keeps depth from wrapping below 0.
    if (interrupted || depth == 0) return;
    if (--depth < deepestElement) onEndTag(openElements[depth]);
}

int XMLReader::readFile(const std::string& path) {
    path_ = path;
    return readStream(ZLFile(path).inputStream().get());
}

int XMLReader::readStream(ZLInputStream* stream) {
    const FileContent content = stream ? stream->content() : FileContent();
    if (!content) return noStream;
    parseBuffer(content.bytes());
    // The result of parseBuffer is dropped: what was reported before an error counts as read.
    return documentRead;
}

int XMLReader::parseBuffer(std::string_view document) {
    interrupted = isCutShort = false;
    depth = tagNumber = 0;

    std::string converted;
    document = documentAsUtf8(document, converted);
    onDocument(document);
    Events events(*this);
    MarkupRepair repair(document, htmlMode ? MarkupRepair::HtmlPage : MarkupRepair::EntitiesOnly);
    SoundMarkup page(document, events);
    const std::string_view markup = htmlMode ? repair.readTo(page) : repair.repaired();
    if (htmlMode && !repair.keepsDeclarations()) {
        endOpenElements();
        return documentRead;
    }
    // XML_Parse takes the length as an int.
    if (markup.size() > std::numeric_limits<int>::max()) return parseFailed;

    const std::unique_ptr<XML_ParserStruct, decltype(&XML_ParserFree)> owner(XML_ParserCreate("UTF-8"),
                                                                             XML_ParserFree);
    parser = owner.get();
    XML_SetUserData(parser, &events);
    XML_SetElementHandler(
        parser,
        [](void* user, const char* tag, const char** attributes) {
            Events::of(user).reader.startTag(tag, attributes);
        },
        [](void* user, const char*) { Events::of(user).endTag(); });
    XML_SetCharacterDataHandler(parser, [](void* user, const char* text, int length) {
        Events::of(user).text({text, static_cast<std::size_t>(length)});
    });
    const bool parsed =
        XML_Parse(parser, markup.data(), static_cast<int>(markup.size()), XML_TRUE) == XML_STATUS_OK;
    // Stopping the parser makes XML_Parse fail as well, but a stop that the reader asked for is no
    // error.
    const XML_Error error = parsed || interrupted || isCutShort ? XML_ERROR_NONE : XML_GetErrorCode(parser);
    const bool isExpected = error == XML_ERROR_NONE || (htmlMode && error == XML_ERROR_NO_ELEMENTS);
    // Asked for only when it is told: the parser goes through the whole document for it.
    const std::size_t line = isExpected ? 0 : XML_GetCurrentLineNumber(parser);
    // Cleared before the remaining elements end: onEndTag may call interrupt or cutShort, which
    // then only set their flags.
    parser = nullptr;

    if (htmlMode) endOpenElements();
    if (!isExpected) logProblem(path_, "line " + std::to_string(line) + ": " + XML_ErrorString(error));
    // Outside the HTML mode a document that breaks off is logged, yet it still counts as read.
    return error == XML_ERROR_NONE || isCutOff(error) ? documentRead : parseFailed;
}

void XMLReader::endOpenElements() {
    // onEndTag may interrupt. From then on endTag no longer lowers depth, and without this check
    // the loop would not end.
    while (depth > 0 && !interrupted)
        endTag();
}

const char* XMLReader::attributeValue(const char** attributes, const char* name) {
    // If a name comes twice, the first one counts.
    for (; attributes[0] && attributes[1]; attributes += 2) {
        if (equalsIgnoreCase(attributes[0], name)) return attributes[1];
    }
    return nullptr;
}

void XMLReader::onDocument(std::string_view) {}
void XMLReader::onStartTag(const char*, const char**) {}
void XMLReader::onEndTag(const char*) {}
void XMLReader::onText(const char*, std::size_t) {}

void XMLReader::interrupt() {
    // The flag is needed besides the stop, since expat may still make a call after it, such as the
    // end of an empty element. Unlike cutShort, this also keeps endOpenElements from reporting
    // ends.
    interrupted = true;
    if (parser) XML_StopParser(parser, XML_FALSE);
}

void XMLReader::cutShort() {
    isCutShort = true;
    if (parser) XML_StopParser(parser, XML_FALSE);
}
}
