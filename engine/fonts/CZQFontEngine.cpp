/*
 * Chooses the face for a list of font families, and another face for characters that the chosen
 * one lacks. selectFont and fontFor first look among earlier answers; otherwise findFont asks the
 * registry and the book's fonts, and faceWithCharacter tries one source after another. One mutex
 * guards the lists and the answers. It isn't recursive, so it must be released before a method
 * that locks it is called. Changes to the registry, the fallback and the book's fonts go through
 * change(), which also keeps outdated answers from being stored.
 */
#include "engine/fonts/CZQFontEngine.h"

#include "engine/text/Characters.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <mutex>

namespace engine {

namespace {

// The weight comes last because its length varies. The family Kai with slot value 0, italic and
// weight 700 gives "Kai", a line break and "01700". Only the lowest bit of the style counts, as in
// the search itself.
std::string selectionKey(const std::vector<std::string>& families, FontSlot slot, int weight, int style) {
    std::string key;
    for (const std::string& family : families)
        key.append(family).push_back('\n');
    key.push_back(static_cast<char>('0' + static_cast<int>(slot)));
    key.push_back(static_cast<char>('0' + (style & 1)));
    return key.append(std::to_string(weight));
}

}

// Runs the change and empties the answers under one exclusive lock, so no reader sees new fonts
// with old answers. The counter tells a thread that is still searching that its result may be
// outdated. The function passed in must not lock the mutex itself.
template <class Change>
void CZQFontEngine::change(const Change& change) {
    std::unique_lock lock(mutex);
    change();
    selections.clear();
    substitutes.clear();
    changes++;
}

void CZQFontEngine::registerFontFile(const std::string& name, const std::string& path, FontSlot slot,
                                     bool force) {
    change([&] { registry.add(name, path, slot, force); });
}

void CZQFontEngine::setKaiFontFile(const std::string& name, const std::string& path) {
    change([&] { registry.setKai(name, path); });
}

void CZQFontEngine::setHeiFontFile(const std::string& name, const std::string& path) {
    change([&] { registry.setHei(name, path); });
}

void CZQFontEngine::setFangSongFontFile(const std::string& name, const std::string& path) {
    change([&] { registry.setFangSong(name, path); });
}

void CZQFontEngine::setFallbackFontFile(const std::string& path) {
    change([&] { fallback = FontFace::open(path); });
}

void CZQFontEngine::addBookFont(const std::string& family, int weight, int style, BookFontFile::Read read,
                                const std::string& path) {
    auto isSame = [&](auto& font) {
        return equalsIgnoreCase(font->family, family) && font->weight == weight && font->style == style;
    };
    constexpr size_t mostFonts = 1000;
    // Every chapter declares the book's fonts anew.
    {
        std::shared_lock lock(mutex);
        // Returning here also spares the stored answers, which change() would empty for nothing.
        if (bookFonts.size() >= mostFonts || std::ranges::any_of(bookFonts, isSame)) return;
    }
    // Each is read by itself, and a small file may unpack to any size.
    const auto readIfFew = [&read](const ByteCount& bytes) {
        // The closure holds its own share of the counter, so it stays usable apart from the
        // engine. The total is checked before reading: at 199 MiB a file of 30 MiB is still read,
        // and the next gets empty content.
        return [read, bytes] {
            constexpr size_t most = 200 << 20; // ten whole Chinese ones
            FileContent file = *bytes < most ? read() : FileContent();
            *bytes += file.bytes().size();
            return file;
        };
    };
    change([&] {
        BookFont font{family, weight, style, path, nullptr};
        // Bold begins at 600, so weights 400 and 500 from one path share a file object, while 400
        // and 700 don't. Fonts without a path can't be compared and get an object of their own.
        const auto hasSameFace = [&](const auto& other) {
            return !path.empty() && other->path == path && other->isBold() == font.isBold() &&
                   other->isItalic() == font.isItalic();
        };
        const auto same = std::ranges::find_if(bookFonts, hasSameFace);
        font.file = same != bookFonts.end() ? (*same)->file
                                            : std::make_shared<BookFontFile>(font.isBold(), font.isItalic(),
                                                                             readIfFew(bookFontBytes),
                                                                             readIfFew(bytesLookedInto));
        bookFonts.push_back(std::make_shared<BookFont>(std::move(font)));
    });
}

bool CZQFontEngine::isBookFont(const std::string& family) const {
    std::shared_lock lock(mutex);
    return std::ranges::any_of(bookFonts, [&](auto& font) { return equalsIgnoreCase(font->family, family); });
}

void CZQFontEngine::unloadBookFont(const std::string& family, int weight, int style) {
    change([&] {
        std::erase_if(bookFonts, [&](auto& font) {
            return equalsIgnoreCase(font->family, family) && font->weight == weight && font->style == style;
        });
    });
}

void CZQFontEngine::forgetBookFonts() {
    change([&] {
        bookFonts.clear();
        *bookFontBytes = *bytesLookedInto = 0;
    });
}

// The search runs without the lock, since it takes the lock itself and may read files. If the
// fonts changed meanwhile, the result is returned but not stored.
Font CZQFontEngine::selectFont(const std::vector<std::string>& families, FontSlot slot, int weight,
                               int style) {
    std::string key = selectionKey(families, slot, weight, style);
    uint64_t seenChanges;
    {
        std::shared_lock lock(mutex);
        if (auto found = selections.find(key); found != selections.end()) return found->second;
        seenChanges = changes;
    }
    Font font = findFont(families, slot, weight, style);
    // ByOrigin compares this pointer, not the names behind it. Copies of one stored answer
    // therefore share their substitutes.
    font.families = std::make_shared<const std::vector<std::string>>(families);
    std::unique_lock lock(mutex);
    if (changes == seenChanges) selections.emplace(key, font);
    return font;
}

Font CZQFontEngine::findFont(const std::vector<std::string>& families, FontSlot slot, int weight, int style) {
    bool italic = style & 1;
    std::vector<std::string> usable = families;
    while (true) {
        NamedFont named;
        std::shared_ptr<BookFont> bookFont;
        {
            std::shared_lock lock(mutex);
            auto isBookFont = [&](const std::string& family) {
                // bookFont keeps the answer to the latest question, so it is null again if the
                // last family asked about isn't the book's.
                return (bookFont = findBookFont(family, weight, style)) != nullptr;
            };
            named = registry.resolve(usable, slot, isBookFont);
        }
        // Read outside the lock: the file comes through the book.
        if (!bookFont) return {openFont(named, weight, italic), weight, italic};
        if (auto face = bookFont->file->face()) return {face, weight, italic};
        // The file gave no face, so its family is taken out and the remaining ones are resolved
        // afresh.
        std::erase_if(usable,
                      [&](const std::string& family) { return equalsIgnoreCase(family, bookFont->family); });
    }
}

// The caller must hold the mutex. A wrong slant costs 1000, more than usual differences in weight:
// for 700 italic, a 400 italic at distance 300 beats a 700 upright at 1000. Of equals, the first
// added wins.
std::shared_ptr<BookFont> CZQFontEngine::findBookFont(const std::string& family, int weight,
                                                      int style) const {
    std::shared_ptr<BookFont> best;
    auto distance = [&](const BookFont& font) {
        return std::abs(font.weight - weight) + (((font.style ^ style) & 1) ? 1000 : 0);
    };
    for (auto& font : bookFonts)
        if (equalsIgnoreCase(font->family, family) && (!best || distance(*font) < distance(*best)))
            best = font;
    return best;
}

CZQFontEngine::Face CZQFontEngine::openFont(const NamedFont& font, int weight, bool italic) {
    bool bold = weight >= 600;
    // The regular face comes first because its family name is needed to find the bold or italic
    // one. A file given by the registry goes before a search by name.
    Face regular = openFile(!font.file.empty() ? font.file : InstalledFonts::find(font.name, false, false));
    // Without a regular face, an installed font that has a plain letter has to do.
    if (!regular) return openFile(InstalledFonts::findWithCharacter(U'A', bold, italic));
    if (!bold && !italic) return regular;
    Face styled = openFile(InstalledFonts::find(regular->familyName(), bold, italic));
    return styled ? styled : regular;
}

// Opening happens under the exclusive lock, so two threads don't open the same face twice. A
// failure is stored as null and not tried again. The index is part of the key because one file may
// hold several faces.
CZQFontEngine::Face CZQFontEngine::openFile(const FontFile& file) {
    if (file.empty()) return nullptr;
    std::string key = file.path + '#' + std::to_string(file.index);
    std::unique_lock lock(mutex);
    auto [entry, isNew] = openFaces.try_emplace(key);
    if (isNew) entry->second = FontFace::open(file.path, file.index);
    return entry->second;
}

Font CZQFontEngine::fontFor(const Font& font, char32_t character) {
    // Pictures go to the emoji font even if the font at hand has them.
    if (character >= FontFace::FirstPicture && getEmojiFont())
        return {getEmojiFont()->getFace(), font.weight, font.italic};
    if (!font || font.face->has(character)) return font;
    uint64_t seenChanges;
    {
        std::shared_lock lock(mutex);
        if (const auto known = substitutes.find(font); known != substitutes.end())
            if (const auto found = known->second.find(character); found != known->second.end())
                return {found->second, font.weight, font.italic};
        seenChanges = changes;
    }
    Face face = faceWithCharacter(font, character);
    std::unique_lock lock(mutex);
    // Stored under the whole font, since its families, weight and slant affect the choice as well
    // as its face.
    if (changes == seenChanges) substitutes[font].emplace(character, face);
    return {face, font.weight, font.italic};
}

// The search is made once, even if it finds nothing. It locks the mutex through openFile, so the
// caller must not hold it.
EmojiFont* CZQFontEngine::getEmojiFont() {
    std::call_once(openedEmoji, [this] {
        emoji = EmojiFont::open(openFile(InstalledFonts::findWithCharacter(U'😀', false, false)));
    });
    return emoji.get();
}

JoinedCharacters CZQFontEngine::findJoined(std::u32string_view text) {
    // Accents are tried first, as they need no search for a font.
    if (const JoinedCharacters letter = joinAccents(text); letter.length > 0) return letter;
    if (readEmoji(text).length == 0) return {}; // most books need no font of emoji, and to find it takes long
    EmojiFont* const pictures = getEmojiFont();
    return pictures ? pictures->find(text) : JoinedCharacters();
}

// Of the book's fonts, those that the style names come first. The reader's own are better for a text than the
// others, which the book may have for its titles; but what private characters mean only the book's know.
CZQFontEngine::Face CZQFontEngine::faceWithCharacter(const Font& font, char32_t character) {
    Face face = namedFaceWithCharacter(font, character);
    if (!face && isPrivate(character)) face = bookFaceWithCharacter(character);
    if (!face) face = usualFaceWithCharacter(font, character);
    if (!face) face = bookFaceWithCharacter(character);
    if (face) return face;
    face = openFile(InstalledFonts::findWithCharacter(character, font.weight >= 600, font.italic));
    // The opened face is asked again, and one that lacks the character after all is passed over
    // for a visible box.
    return face && face->has(character) ? face : faceWithBox(font, character);
}

CZQFontEngine::Face CZQFontEngine::namedFaceWithCharacter(const Font& font, char32_t character) {
    // The substitutes built in fontFor are given no family list.
    if (!font.families) return nullptr;
    for (const std::string& family : *font.families) {
        std::shared_ptr<BookFont> named;
        {
            std::shared_lock lock(mutex);
            // The flag serves as the style: true becomes 1, the bit for italic.
            named = findBookFont(family, font.weight, font.italic);
        }
        const Face face = named ? named->file->face() : nullptr;
        if (face && face->has(character)) return face;
    }
    return nullptr;
}

CZQFontEngine::Face CZQFontEngine::usualFaceWithCharacter(const Font& font, char32_t character) {
    {
        std::shared_lock lock(mutex);
        if (fallback && fallback->has(character)) return fallback;
    }
    // An empty list of families asks for the usual font of each slot. selectFont locks the mutex,
    // so the lock above has to end first.
    for (FontSlot slot : {FontSlot::Latin, FontSlot::Chinese}) {
        Font usual = selectFont({}, slot, font.weight, font.italic);
        if (usual && usual.face->has(character)) return usual.face;
    }
    return nullptr;
}

CZQFontEngine::Face CZQFontEngine::bookFaceWithCharacter(char32_t character) {
    std::vector<std::shared_ptr<BookFont>> fonts;
    {
        std::shared_lock lock(mutex);
        // The copied pointers keep the fonts alive if another thread unloads them during the
        // search.
        fonts = bookFonts;
    }
    for (const auto& font : fonts) // read outside the lock, too
        if (font->file->has(character))
            if (Face face = font->file->face(); face && face->has(character)) return face;
    return nullptr;
}

// Many a book's font shows nothing for what it lacks. The reader should see that there is a character.
CZQFontEngine::Face CZQFontEngine::faceWithBox(const Font& font, char32_t character) {
    for (FontSlot slot : {FontSlot::Latin, FontSlot::Chinese}) {
        const Font usual = selectFont({}, slot, font.weight, font.italic);
        // The face lacks the character, so what is measured is its sign for a missing one. A width
        // of 0 would leave nothing to see; if both usual fonts show nothing, the original face
        // stays.
        if (usual && usual.face->ink(character).width > 0) return usual.face;
    }
    return font.face;
}

}
