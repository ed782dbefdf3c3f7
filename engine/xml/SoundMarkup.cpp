/*
 * Turns repaired markup into calls of a listener: start tags, end tags and runs of text, in the
 * order of the page. The loop in read chooses by the characters behind each "<", and takeUpTo
 * moves position on; comments are passed over. It looks for no errors and counts on tags that are
 * whole, with their values in quotes. Start tags written alike are parsed once and kept from one
 * piece to the next. Texts go on as views of the markup, unless references or line ends must be
 * changed; then they go through resolvedText, which the next such text overwrites.
 */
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
    // Only numeric references are left here. "&#x41;" is read from offset 3 in base 16 as 65 and
    // appended as "A"; its digits end at offset 5, and the 1 added for the ";" makes the length 6.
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

/// White space in a value is a space each.
void appendValue(std::string_view value, std::string& words) {
    for (std::size_t i = 0; i < value.size();) {
        const std::size_t special = std::min(valueSpecials.findFirstOf(value, i), value.size());
        words.append(value.substr(i, special - i));
        i = special;
        if (i == value.size()) break;
        if (value[i] == '&') {
            // The resolved character is not looked at again: "&#10;" puts a real line end into the
            // value, while a line end written as such becomes a space.
            i += resolveReference(value.substr(i), words);
        } else {
            i += value.substr(i).starts_with("\r\n") ? 2 : 1;
            words += ' ';
        }
    }
    words += '\0';
}

}

void SoundMarkup::read(std::string_view wholePieces) {
    markup = wholePieces;
    position = 0;
    // The offset in nextReference was found in the piece before and means nothing in this one.
    isReferenceKnown = false;
    while (position < markup.size() && !isDone()) {
        const std::string_view rest = markup.substr(position);
        const char mark = rest.size() > 1 ? rest[1] : '\0';
        if (rest[0] != '<') {
            readText();
        } else if (mark == '/') {
            upTo(">");
            readEndTag();
        } else if (mark != '!') {
            readStartTag();
        } else if (rest.starts_with("<![CDATA[")) {
            readSection();
        } else {
            upTo("-->");
        }
    }
}

/// What stands before the mark; goes on behind it.
std::string_view SoundMarkup::takeUpTo(std::size_t mark, std::size_t length) {
    // A mark that was not found comes as npos and is taken as the end of the markup, so position
    // can't pass it.
    const std::size_t end = std::min(mark, markup.size());
    const std::string_view taken = markup.substr(position, end - position);
    position = std::min(end + length, markup.size());
    return taken;
}

/// The next "&" is looked for once, however many texts stand before it.
std::size_t SoundMarkup::referenceFrom(std::size_t start) {
    // An earlier find holds as long as it is not before start. npos holds for the rest of the
    // piece, so markup without "&" is searched only once.
    if (!isReferenceKnown || nextReference < start) nextReference = markup.find('&', start);
    isReferenceKnown = true;
    return nextReference;
}

void SoundMarkup::readText() {
    const std::size_t end = std::min(markup.find('<', position), markup.size());
    // No "&" comes before the text's end, so the text can go on without a copy.
    if (referenceFrom(position) >= end) return readPlainText(takeUpTo(end, 0));
    resolvedText.clear();
    while (position < end) {
        const std::size_t reference = std::min(referenceFrom(position), end);
        appendLineEnds(markup.substr(position, reference - position), resolvedText);
        position = reference;
        if (position < end)
            position += resolveReference(markup.substr(position, end - position), resolvedText);
    }
    listener.text(resolvedText);
}

void SoundMarkup::readPlainText(std::string_view text) {
    // Most texts of an indented page are one line end and the next line's blanks.
    if (text.starts_with('\r') && text.substr(1).starts_with('\n')) text.remove_prefix(1);
    // hasReturns is found once for the whole page, which spares pages without "\r" this search. A
    // text whose only "\r" was in a leading "\r\n" has lost it by now and needs no copy either.
    if (!hasReturns || text.find('\r') == text.npos) return listener.text(text);
    resolvedText.clear();
    appendLineEnds(text, resolvedText);
    listener.text(resolvedText);
}

void SoundMarkup::readSection() {
    position += std::string_view("<![CDATA[").size();
    resolvedText.clear();
    // References mean nothing in a CDATA section, so "&amp;" keeps its five characters; only line
    // ends change.
    appendLineEnds(upTo("]]>"), resolvedText);
    listener.text(resolvedText);
}

void SoundMarkup::readStartTag(Tag& tag) {
    listener.startTag(tag);
    if (tag.isEmptyElement) readEndTag();
}

void SoundMarkup::readStartTag() {
    const std::size_t start = position;
    upTo(">");
    const std::string_view written = markup.substr(start, position - start);
    const auto known = knownTags.find(written);
    if (known != knownTags.end()) return readStartTag(known->second);
    // An unordered_map does not move its elements when it grows, so references to earlier tags
    // stay good. Once mostKnownTags are kept, each new tag overwrites rareTag, whose words
    // therefore last only until the next rare one.
    Tag& tag = knownTags.size() < mostKnownTags ? knownTags[std::string(written)] : rareTag;
    parseTag(written, tag);
    readStartTag(tag);
}

// Collects all words in one string: `<a href="x">` gives "a", "href" and "x", each with its 0
// behind it, and the word starts 2 and 7. The starts are kept as offsets because the string may
// move while it grows; they become pointers when it is complete.
void SoundMarkup::parseTag(std::string_view text, Tag& tag) {
    std::size_t end = 1;
    const auto readName = [&] {
        const std::size_t start = end;
        end = std::min(soundNameEnds.findFirstOf(text, start), text.size());
        tag.words.append(text.substr(start, end - start)) += '\0';
    };
    const auto readValue = [&] {
        const std::size_t start = std::min(quotes.findFirstOf(text, end), text.size() - 1) + 1;
        // The value ends at the same kind of quote that opened it, so the other kind may stand
        // inside.
        end = std::min(text.find(text[start - 1], start), text.size());
        appendValue(text.substr(start, end - start), tag.words);
        end = std::min(end + 1, text.size());
    };
    // rareTag holds a different tag each time, so a number would mix up what is kept about them.
    tag.number = &tag == &rareTag ? 0 : ++lastNumber;
    tag.words.clear();
    wordStarts.clear();
    readName();
    while (true) {
        end = std::min(xmlSpaces.findFirstNotOf(text, end), text.size());
        tag.isEmptyElement = text.substr(end).starts_with('/');
        if (tag.isEmptyElement || end == text.size() || text[end] == '>') break;
        wordStarts.push_back(tag.words.size());
        readName();
        wordStarts.push_back(tag.words.size());
        readValue();
    }
    tag.attributes.clear();
    for (const std::size_t word : wordStarts)
        tag.attributes.push_back(tag.words.data() + word);
    // The second null lets a loop look at name and value together, even in a tag without
    // attributes. The pointers lead into this tag's own words, so a copied Tag would still point
    // into the first one.
    tag.attributes.insert(tag.attributes.end(), 2, nullptr);
}

}
