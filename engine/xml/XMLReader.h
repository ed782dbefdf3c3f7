#pragma once

#include "engine/files/ZLInputStream.h"

#include <deque>
#include <string>
#include <string_view>
#include <vector>

struct XML_ParserStruct;

namespace engine {

/// Reads a whole XML document and hands its tags and text to the operations that a reader overrides. HTML's
/// named entities always resolve. A document that breaks off in an error has been reported up to there.
class XMLReader {
public:
    /// Results of the reading operations.
    static constexpr int documentRead = -1;
    static constexpr int parseFailed = -2;
    static constexpr int noStream = -4;

    XMLReader() = default;
    virtual ~XMLReader() = default;
    XMLReader(const XMLReader&) = delete;
    XMLReader& operator=(const XMLReader&) = delete;

    /// `documentRead`, also after a parse error, or `noStream`.
    int readFile(const std::string& path);
    int readStream(ZLInputStream* stream);

    /// Parses a document that is in memory; `parseFailed` after an error.
    int parseBuffer(std::string_view document);

    /// The value of the attribute with this name, in capitals or not, or null.
    static const char* attributeValue(const char** attributes, const char* name);

    /// "ncx:navPoint" is a "navPoint".
    static std::string_view withoutPrefix(std::string_view tag) { return tag.substr(tag.rfind(':') + 1); }

protected:
    /// In the HTML mode void elements need no end, an end tag that matches nothing does not stop the
    /// document, and what is still open at its end is ended.
    void setHtmlMode(bool on) { htmlMode = on; }

    /// Before the first tag or text: the whole document in UTF-8.
    virtual void onDocument(std::string_view document);

    /// `attributes` holds names and values in turn and ends with a null name.
    virtual void onStartTag(const char* tag, const char** attributes);
    virtual void onEndTag(const char* tag);

    /// One run of text may arrive in several pieces.
    virtual void onText(const char* text, std::size_t length);

    /// No more is reported of this document.
    void interrupt();
    /// The document ends here; what is open in it ends as usual.
    void cutShort();
    bool isInterrupted() const { return interrupted; }
    /// Of the tag that begins. One that comes again, written alike, has the same number; a rare one has 0.
    std::size_t getTagNumber() const { return tagNumber; }

    /// The file last read, which links in the document start from.
    const std::string& path() const { return path_; }
    void setPath(std::string path) { path_ = std::move(path); }

private:
    struct Events;

    void startTag(const char* tag, const char** attributes);
    void endTag();
    void endOpenElements();

    std::string path_;
    std::vector<const char*> openElements; // their names
    std::deque<std::string> ownNames;      // as deep: copies for tags without a number
    std::size_t depth = 0;
    std::size_t tagNumber = 0;
    XML_ParserStruct* parser = nullptr;
    bool htmlMode = false;
    bool interrupted = false;
    bool isCutShort = false;
};

}
