#include "engine/xml/SoundMarkup.h"

#include "engine/text/ByteSet.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <charconv>

namespace engine {

namespace {

constexpr ByteSet soundNameEnds(" \t\r\n=/>");
constexpr ByteSet quotes("\"'");
constexpr ByteSet valueSpecials("&\t\r\n");
constexpr std::size_t mostKnownTags = 1000;

/// Appends what a reference stands for, and returns its length.
std::size_t resolveReference(std::string_view text, std::string& target) {
    static constexpr std::pair<std::string_view, char> names[] = {
        {"&amp;", '&'}, {"&lt;", '<'}, {"&gt;", '>'}, {"&quot;", '"'}, {"&apos;", '\''}};
    for (const auto& [name, character] : names) {
        if (!text.starts_with(name)) continue;
        target += character;
        return name.size();
    }
    const bool isHexadecimal = text.starts_with("&#x");
    std::uint32_t number = 0;
    const char* end = std::from_chars(text.data() + (isHexadecimal ? 3 : 2), text.data() + text.size(),
                                      number, isHexadecimal ? 16 : 10)
                          .ptr;
    appendUtf8(number, target);
    return end - text.data() + 1;
}

/// Each line end counts as one "\n", whatever the page has.
void appendLineEnds(std::string_view text, std::string& target) {
    while (!text.empty()) {
        const std::size_t end = std::min(text.find('\r'), text.size());
        target.append(text.substr(0, end));
        text.remove_prefix(end);
        if (text.empty()) return;
        target += '\n';
        text.remove_prefix(text.starts_with("\r\n") ? 2 : 1);
    }
}

}

SoundMarkup::Piece SoundMarkup::next() {
    if (isEmptyElement) {
        isEmptyElement = false;
        return EndTag;
    }
    while (position < page.size()) {
        const std::string_view rest = page.substr(position);
        if (rest[0] != '<') return readText();
        if (rest.starts_with("</")) return readEndTag();
        if (rest.starts_with("<![CDATA[")) return readSection();
        if (!rest.starts_with("<!")) return readStartTag();
        upTo("-->");
    }
    return End;
}

/// What stands before the mark; goes on behind it.
std::string_view SoundMarkup::takeUpTo(std::size_t mark, std::size_t length) {
    const std::size_t end = std::min(mark, page.size());
    const std::string_view taken = page.substr(position, end - position);
    position = std::min(end + length, page.size());
    return taken;
}

/// The next "&" is looked for once, however many texts stand before it.
std::size_t SoundMarkup::referenceFrom(std::size_t start) {
    if (!isReferenceKnown || nextReference < start) nextReference = page.find('&', start);
    isReferenceKnown = true;
    return nextReference;
}

SoundMarkup::Piece SoundMarkup::readText() {
    const std::size_t end = std::min(page.find('<', position), page.size());
    // Most texts of an indented page are one line end and the next line's blanks.
    if (hasReturns && page[position] == '\r' && position + 1 < end && page[position + 1] == '\n') ++position;
    textPiece = page.substr(position, end - position);
    if ((hasReturns && textPiece.find('\r') != textPiece.npos) || referenceFrom(position) < end) {
        resolvedText.clear();
        while (position < end) {
            const std::size_t reference = std::min(referenceFrom(position), end);
            appendLineEnds(page.substr(position, reference - position), resolvedText);
            position = reference;
            if (position < end)
                position += resolveReference(page.substr(position, end - position), resolvedText);
        }
        textPiece = resolvedText;
    }
    position = end;
    return Text;
}

SoundMarkup::Piece SoundMarkup::readSection() {
    position += std::string_view("<![CDATA[").size();
    resolvedText.clear();
    appendLineEnds(upTo("]]>"), resolvedText);
    textPiece = resolvedText;
    return Text;
}

SoundMarkup::Piece SoundMarkup::readEndTag() {
    upTo('>');
    return EndTag;
}

SoundMarkup::Piece SoundMarkup::readStartTag() {
    const std::size_t start = position;
    if (const auto known = knownTags.find(upTo('>')); known != knownTags.end()) {
        tag = &known->second;
        isEmptyElement = tag->isEmptyElement;
        return StartTag;
    }
    position = start + 1;
    words.clear();
    wordStarts.clear();
    readName();
    while (true) {
        position = std::min(xmlSpaces.findFirstNotOf(page, position), page.size());
        isEmptyElement = page.substr(position).starts_with('/');
        if (isEmptyElement || position == page.size() || page[position] == '>') break;
        wordStarts.push_back(words.size());
        readName();
        wordStarts.push_back(words.size());
        readValue();
    }
    upTo('>');

    Tag& read =
        knownTags.size() < mostKnownTags ? knownTags[page.substr(start, position - 1 - start)] : rareTag;
    read = {words, {}, isEmptyElement};
    for (const std::size_t word : wordStarts)
        read.attributes.push_back(read.words.data() + word);
    read.attributes.insert(read.attributes.end(), 2, nullptr);
    tag = &read;
    return StartTag;
}

void SoundMarkup::readName() {
    const std::size_t end = std::min(soundNameEnds.findFirstOf(page, position), page.size());
    words.append(page.substr(position, end - position)) += '\0';
    position = end;
}

/// White space in a value is a space each.
void SoundMarkup::readValue() {
    position = std::min(quotes.findFirstOf(page, position), page.size() - 1);
    const char quote = page[position++];
    const std::string_view value = upTo(quote);
    for (std::size_t i = 0; i < value.size();) {
        const std::size_t special = std::min(valueSpecials.findFirstOf(value, i), value.size());
        words.append(value.substr(i, special - i));
        i = special;
        if (i == value.size()) break;
        if (value[i] == '&') {
            i += resolveReference(value.substr(i), words);
        } else {
            i += value.substr(i).starts_with("\r\n") ? 2 : 1;
            words += ' ';
        }
    }
    words += '\0';
}

}
