/*
 * Tells in two ways whether a book's pages are fixed: by an option in its display-options files,
 * or by a page that has a picture and little or no text. Each way has its own small reader, which
 * gathers its findings during the parse and is asked when that is over.
 */
#include "engine/epub/OldFixedPages.h"

#include "engine/text/Characters.h"
#include "engine/text/Strings.h"
#include "engine/xml/XMLReader.h"

#include <algorithm>
#include <string_view>

namespace engine {

namespace {

class DisplayOptionsReader : public XMLReader {
public:
    bool isFixed = false;

protected:
    void onStartTag(const char* tag, const char** attributes) override {
        const char* name = attributeValue(attributes, "name");
        isInOption =
            equalsIgnoreCase(withoutPrefix(tag), "option") && name && equalsIgnoreCase(name, "fixed-layout");
        // Drops what came before, so at the end tag the text is that of the option alone.
        text.clear();
    }
    void onText(const char* piece, std::size_t length) override { text.append(piece, length); }
    void onEndTag(const char*) override {
        // One option that says "true" is enough; a later one can't take it back.
        isFixed |= isInOption && equalsIgnoreCase(trimWhiteSpace(text), "true");
        isInOption = false;
    }

private:
    bool isInOption = false;
    std::string text;
};

class FixedPageReader : public XMLReader {
public:
    FixedPageReader() { setHtmlMode(true); }
    // With a viewport width up to 1,000 letters are allowed, without one none: a picture with a
    // caption of 40 letters is fixed only if the page tells its size.
    bool isFixed() const { return hasPicture && letters <= (hasSize ? fewLetters : 0); }

protected:
    void onStartTag(const char* tag, const char** attributes) override {
        const std::string name = toLowerCase(withoutPrefix(tag));
        isInBody |= name == "body";
        hasPicture |= name == "img" || name == "image";
        const char* meta = name == "meta" ? attributeValue(attributes, "name") : nullptr;
        const char* content = attributeValue(attributes, "content");
        if (!meta || !content || !equalsIgnoreCase(meta, "viewport")) return;
        const std::string size = removeWhiteSpace(content);
        const std::size_t width = size.find("width=");
        // Accepts "width=600" but not "width=device-width". The 6 is the length of "width="; where
        // nothing follows, c_str() still has its closing zero there, which is no digit.
        hasSize |= width != size.npos && isAsciiDigit(static_cast<unsigned char>(size.c_str()[width + 6]));
    }
    void onText(const char* piece, std::size_t length) override {
        if (isInBody) letters += removeWhiteSpace({piece, length}).size();
        // Above this limit the answer is no in either case, so the rest needn't be read.
        if (letters > fewLetters) interrupt();
    }

private:
    static constexpr std::size_t fewLetters = 1000;

    bool isInBody = false;
    bool hasPicture = false;
    bool hasSize = false;
    std::size_t letters = 0;
};

}

bool asksForFixedPages(const ZLDir& book) {
    return std::ranges::any_of(book.listFiles(false), [&](const std::string& name) {
        const std::string file = toLowerCase(name);
        if (!file.starts_with("meta-inf/com.") || !file.ends_with(".display-options.xml")) return false;
        DisplayOptionsReader options;
        // Uses the name as it was listed; the one in small letters serves only for comparing.
        options.readFile(book.itemPath(name));
        return options.isFixed;
    });
}

bool looksLikeFixedPage(const std::string& page) {
    FixedPageReader reader;
    reader.readFile(page);
    return reader.isFixed();
}

}
