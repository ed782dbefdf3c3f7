/*
 * Tells by the look of a single line whether it heads a part of a plain text book, and with what
 * rank and number. findHeading trims the line and tries the forms in a fixed order: English words,
 * bare numbers, named Chinese parts, numbers in front, and at last 第 with a number. The first form
 * that fits decides, so moving one changes the answers. The tests before it work on views into the
 * caller's line and keep no state between calls.
 */
#include "engine/readers/ChapterHeading.h"

#include "engine/text/Blanks.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

using Text = std::u16string_view;

constexpr size_t longestHeading = 30;
constexpr size_t longestEnglishHeading = 70;
constexpr size_t headingReach = 10; // how far into the line a heading's mark may stand

constexpr Text namedParts[] = {
    u"序",       u"序章",     u"序言",     u"序幕",     u"序曲",     u"自序",     u"代序",     u"总序",
    u"總序",     u"后序",     u"後序",     u"译序",     u"譯序",     u"译者序",   u"譯者序",   u"再版序",
    u"再版序言", u"前言",     u"引子",     u"引言",     u"楔子",     u"尾声",     u"尾聲",     u"尾章",
    u"末章",     u"终章",     u"終章",     u"终卷",     u"終卷",     u"最终章",   u"最終章",   u"最终回",
    u"最終回",   u"最终话",   u"最終話",   u"最终卷",   u"最終卷",   u"最后一章", u"最後一章", u"后记",
    u"後記",     u"译后记",   u"譯後記",   u"编后记",   u"編後記",   u"跋",       u"番外篇",   u"番外",
    u"外传",     u"外傳",     u"特别篇",   u"特別篇",   u"间章",     u"間章",     u"幕间",     u"幕間",
    u"附录",     u"附錄",     u"大结局",   u"大結局",   u"上架感言", u"完本感言", u"完结感言", u"完結感言",
    u"新书感言", u"新書感言", u"作者的话", u"作者的話", u"作者简介", u"作者簡介", u"写在前面", u"寫在前面",
    u"写在最后", u"寫在最後", u"内容简介", u"內容簡介", u"内容提要", u"內容提要", u"出版说明", u"出版說明",
    u"结局",     u"結局",     u"致谢",     u"致謝",     u"鸣谢",     u"鳴謝"};
constexpr Text englishParts[] = {u"prologue", u"epilogue",     u"preface",
                                 u"foreword", u"introduction", u"afterword"};
// The order gives the numbers: the first twenty are 1 to 20, the last three 30, 40 and 50.
// readEnglishNumber reckons from the place.
constexpr Text englishNumbers[] = {
    u"one",       u"two",      u"three",    u"four",   u"five",     u"six",      u"seven",   u"eight",
    u"nine",      u"ten",      u"eleven",   u"twelve", u"thirteen", u"fourteen", u"fifteen", u"sixteen",
    u"seventeen", u"eighteen", u"nineteen", u"twenty", u"thirty",   u"forty",    u"fifty"};
constexpr Text englishPlaces[] = {u"first", u"second", u"third", u"last"}; // others end in "th"

constexpr Text months[] = {u"january", u"february", u"march",     u"april",   u"may",      u"june",
                           u"july",    u"august",   u"september", u"october", u"november", u"december"};
constexpr size_t shortestMonth = 3; // "Jan."
constexpr Text halvesOfDay[] = {u"am", u"pm", u"a.m", u"p.m"};

bool isOneOf(Text set, char16_t unit) { return set.find(unit) != set.npos; }
bool isDigit(char16_t unit) { return unit >= u'0' && unit <= u'9'; }
bool isNumeral(char16_t unit) {
    return isDigit(unit) || (unit >= u'０' && unit <= u'９') ||
           isOneOf(u"〇零一二三四五六七八九十廿百千万两壹贰叁肆伍陆柒捌玖拾佰仟貳參陸", unit);
}
bool isSpace(char16_t unit) { return isOneOf(u" \t\u3000", unit); }

// "12", "１２", "十二", "一二", "廿一"
int readNumber(Text text) {
    constexpr Text digits[] = {u"0０零〇", u"1１一壹",   u"2２二两貳贰", u"3３三叁參", u"4４四肆",
                               u"5５五伍", u"6６六陆陸", u"7７七柒",     u"8８八捌",   u"9９九玖"};
    constexpr std::pair<Text, int> powers[] = {
        {u"十拾", 10}, {u"百佰", 100}, {u"千仟", 1000}, {u"万", 10000}};
    // total and last are held at this, so the largest product, 100000 times 10000, still fits in
    // an int.
    constexpr int largest = 100000;
    // last gathers digits until a power takes them up: 二百三十五 gives 200, then 230, and the 5 left
    // over makes 235. A power without a digit counts once, so 十二 is 12.
    int total = 0, last = 0;
    for (char16_t unit : text) {
        for (int digit = 0; digit < 10; ++digit)
            if (isOneOf(digits[digit], unit)) last = std::min(last * 10 + digit, largest);
        for (const auto& [names, power] : powers) {
            if (!isOneOf(names, unit)) continue;
            total = std::min(total + std::max(last, 1) * power, largest);
            last = 0;
        }
        if (unit == u'廿') total += 20;
    }
    return total + last;
}

bool isLowerCase(char16_t unit) { return unit >= u'a' && unit <= u'z'; }

HeadingKind kindOfWord(char16_t unit) {
    if (isOneOf(u"卷部集篇", unit)) return HeadingKind::Volume;
    if (isOneOf(u"章回话話", unit)) return HeadingKind::Chapter;
    return isOneOf(u"节節", unit) ? HeadingKind::Section : HeadingKind::None;
}

template <class Test>
Text behind(Text text, Test test) {
    // The answer is the end of the same text, so callers get the length of the skipped part by
    // subtracting sizes. It is empty when the test holds throughout.
    return text.substr(std::ranges::find_if_not(text, test) - text.begin());
}

// Whether a title may follow: nothing or a blank, also behind a colon.
bool isAtEnd(Text rest) { return rest.empty() || isSpace(rest.front()) || isOneOf(u"：:", rest.front()); }

// "（二十）" alone.
bool isNumberInBrackets(Text text) {
    // With fewer than three units there is nothing between the brackets, and all_of would accept
    // that.
    if (text.size() < 3 || text.front() != u'（' || text.back() != u'）') return false;
    return std::ranges::all_of(text.substr(1, text.size() - 2), isNumeral);
}

bool equalsInAnyCase(Text text, Text lowerCase) {
    // The bit 0x20 turns A to Z into a to z and leaves small letters, dots and blanks as they are.
    // The second text must be in small letters already.
    return std::ranges::equal(text, lowerCase, {}, [](char16_t unit) { return char16_t(unit | 0x20); });
}

// What follows a number: "July 1805", "Sept.", "P.M."
bool isOfDateOrTime(Text text) {
    Text word = text.substr(0, text.find(u' '));
    while (!word.empty() && isOneOf(u".,", word.back()))
        word.remove_suffix(1);
    const auto isShortened = [word](Text month) {
        // Cutting the month to the word's length lets "Sept" match "september", while "Ma" is too
        // short to count.
        return word.size() >= shortestMonth && equalsInAnyCase(word, month.substr(0, word.size()));
    };
    return std::ranges::any_of(halvesOfDay, [=](Text half) { return equalsInAnyCase(word, half); }) ||
           std::ranges::any_of(months, isShortened);
}

// "1. Intro", "12、", "3 Notes", "12章 …", but not "1805 to 1806", "3 July", "7.30 p.m.".
HeadingKind findNumberedTitle(Text text) {
    Text rest = behind(text, isNumeral);
    const Text decimals = rest.starts_with(u'.') ? rest.substr(1) : Text();
    const bool isDecimal = !decimals.empty() && isDigit(decimals.front());
    if (isDecimal) rest = behind(decimals, isDigit);
    if (rest.empty()) return HeadingKind::None;
    // "1.2.3 Scope" has a dot behind its decimals and passes here. "1.2 Scope" has a blank there
    // and is judged by its title below. Without decimals the mark is enough, as in "12、".
    if (isDecimal ? !isSpace(rest.front()) : isOneOf(u".、", rest.front())) return HeadingKind::Section;
    const Text title = behind(rest, isSpace);
    if (title.size() < rest.size()) {
        const bool isTitle = !title.empty() && !isLowerCase(title.front()) && !isOfDateOrTime(title);
        return isTitle ? HeadingKind::Section : HeadingKind::None;
    }
    return rest.size() > 1 && isSpace(rest[1]) ? kindOfWord(rest.front()) : HeadingKind::None;
}

// "3、…", "3. …", "3 …"; 0 for other lines, and for "3.1 …".
int readItem(Text text) {
    const Text rest = behind(text, isNumeral);
    // Either nothing stands behind the mark or no number in front. Past this, rest[1] can be read:
    // in "3.1 …" it is a digit, so the line is no item.
    if (rest.size() < 2 || rest.size() == text.size()) return 0;
    const bool isItem = isSpace(rest.front()) || (isOneOf(u".、．", rest.front()) && !isDigit(rest[1]));
    return isItem ? readNumber(text.substr(0, text.size() - rest.size())) : 0;
}

// Titles of chapters may call out as well: "第八章你，给我站住！".
bool isSentence(Text title, bool isOfChapter) {
    // The title must not be empty; it begins with the counting word. A 。 at the end is enough for
    // a sentence. A comma needs one of the other signs at the end, and counts for words other than
    // 章.
    return title.back() == u'。' ||
           (!isOfChapter && title.find(u'，') != Text::npos && isOneOf(u"！？…”：", title.back()));
}

// What follows the word: "", " 风起", "（上）", "下", "】风起", but not "风起".
bool isParted(Text title) {
    constexpr Text halves[] = {u"上", u"中", u"下"};
    // isAtEnd comes first, as it answers for an empty title before front() is read. A half must be
    // the whole title: "下" is parted, "下山" isn't.
    return isAtEnd(title) || isOneOf(u"（(【［[）)】〗］]=＝*＊#＃☆★·・", title.front()) ||
           std::ranges::count(halves, title) > 0;
}

// "（第一章完）", "第二卷 完"
bool isEndOfPart(Text title) {
    title = behind(title, isSpace);
    return title.starts_with(u'完') && (title.size() == 1 || isOneOf(u"）)】］]。", title[1]));
}

// What follows 第: "一章 …", "3 节", "一部分 …".
ChapterHeading findNumberedChapter(Text text) {
    const Text rest = behind(text, [](char16_t unit) { return isSpace(unit) || isNumeral(unit); });
    const Text number = text.substr(0, text.size() - rest.size());
    const HeadingKind kind = rest.empty() ? HeadingKind::None : kindOfWord(rest.front());
    if (kind == HeadingKind::None || std::ranges::none_of(number, isNumeral)) return {};
    // kindOfWord goes by the first unit, but these words have two. In "第一部分 开端" the blank that
    // parts the title stands behind 分.
    const bool hasLongWord = rest.starts_with(u"部分") || rest.starts_with(u"回合");
    const bool isSure = isParted(rest.substr(1)) || (hasLongWord && isParted(rest.substr(2)));
    // A title that is parted from the word stays a heading even if it ends like a sentence; that
    // test is for unsure lines.
    if (isEndOfPart(rest.substr(1)) || (!isSure && isSentence(rest, rest.front() == u'章'))) return {};
    return {.kind = kind,
            .counted = rest.front(),
            .number = readNumber(number),
            .isUnsure = !isSure,
            .isBare = rest.size() == 1};
}

// The letters may stand apart ("前　言") and a number behind them ("番外二", "后记（一）").
bool isNamedPart(Text text, Text name) {
    if (text.front() != name.front()) return false;
    // "番外二" leaves 二, which is skipped as a number, so nothing follows and the name fits. "序幕拉开"
    // leaves 幕拉开 behind the name 序, which isn't parted, so that name doesn't fit.
    for (char16_t letter : name) {
        text = behind(text, isSpace);
        if (!text.starts_with(letter)) return false;
        text.remove_prefix(1);
    }
    const bool isStory = name == u"番外" || name == u"番外篇"; // "番外之小雪", "番外——小雪"
    return isParted(behind(text, isNumeral)) || (isStory && !text.empty() && isOneOf(u"之-—", text.front()));
}

// Converters put marks, or the words for "main text", before 第一章.
Text withoutOrnaments(Text text) {
    // A bracket in front goes in any case, the other marks only before 第: "★正文第三章" becomes "第三章",
    // while "—— 他说" stays as it is.
    if (!text.empty() && isOneOf(u"【〖［[", text.front())) text.remove_prefix(1);
    Text bare = behind(text, [](char16_t unit) { return isOneOf(u"（(《☆★◇◆○●※=＝-－—─*＊#＃、 ", unit); });
    if (bare.starts_with(u"正文第")) bare.remove_prefix(2);
    return bare.starts_with(u'第') ? bare : text;
}

bool isEnglishNumber(Text word) {
    const auto isRoman = [](char16_t unit) { return isOneOf(u"IVXLC", unit); };
    return !word.empty() &&
           (std::ranges::all_of(word, isDigit) || std::ranges::all_of(word, isRoman) ||
            std::ranges::any_of(englishNumbers, [&](Text number) { return equalsInAnyCase(word, number); }));
}

// "first", "Tenth", "TWENTY-SECOND"
bool isEnglishPlace(Text word) {
    // Without a hyphen npos + 1 is 0 and the word stays whole. The length keeps out words such as
    // "both" and "with".
    word = word.substr(word.rfind(u'-') + 1);
    return (word.size() > 4 && equalsInAnyCase(word.substr(word.size() - 2), u"th")) ||
           std::ranges::any_of(englishPlaces, [=](Text place) { return equalsInAnyCase(word, place); });
}

// "Chapter 7: …", "PART XII", "Chapter Two", "CHAPTER THE FIRST", but not "Chapter 7 of this book".
bool isEnglishHeading(Text text, Text word) {
    if (text.size() > longestEnglishHeading || !equalsInAnyCase(text.substr(0, word.size()), word))
        return false;
    constexpr Text article = u"the ";
    Text number = behind(text.substr(word.size()), isSpace);
    const bool isPlace = equalsInAnyCase(number.substr(0, article.size() - 1), u"the") &&
                         number.size() > article.size() && isSpace(number[article.size() - 1]);
    if (isPlace) number = behind(number.substr(article.size()), isSpace);
    // A hyphen is taken in for places alone. "Chapter Twenty-one" stops at "Twenty", which is a
    // number, and "-one" doesn't begin with a small letter, so the line is still a heading.
    const Text rest = behind(number, [=](char16_t unit) {
        return isDigit(unit) || isAsciiLetter(unit) || (isPlace && unit == u'-');
    });
    const Text title = behind(rest, isSpace);
    // Until here number ran to the end of the line. Now it is "7" for "Chapter 7 of this book",
    // whose title begins with a small letter and so is refused.
    number.remove_suffix(rest.size());
    return (isPlace ? isEnglishPlace(number) : isEnglishNumber(number)) &&
           (title.empty() || !isLowerCase(title.front()));
}

// "XIV"; 0 for what is no such number.
int readRomanNumber(Text text) {
    static constexpr std::pair<Text, int> signs[] = {{u"C", 100}, {u"XC", 90}, {u"L", 50},
                                                     {u"XL", 40}, {u"X", 10},  {u"IX", 9},
                                                     {u"V", 5},   {u"IV", 4},  {u"I", 1}};
    int number = 0;
    for (const auto& [sign, value] : signs)
        for (int times = 0; times < 3 && text.starts_with(sign); ++times) {
            number += value;
            text.remove_prefix(sign.size());
        }
    return text.empty() ? number : 0;
}

// "four", "Twenty-one"; 0 for what is no such number.
int readEnglishNumber(Text text) {
    constexpr int inOrder = 20;
    const Text word = text.substr(0, text.find(u'-'));
    const auto named =
        std::ranges::find_if(englishNumbers, [=](Text name) { return equalsInAnyCase(word, name); });
    if (named == std::end(englishNumbers)) return 0;
    const int place = int(named - std::begin(englishNumbers)) + 1;
    // "thirty" is at place 21, so (21 - 20 + 2) * 10 makes 30.
    const int number = place <= inOrder ? place : (place - inOrder + 2) * 10;
    if (word.size() == text.size()) return number;
    // "Twenty-one" is 20 and 1. A second word needs a first one of 20 or more and must itself be
    // below ten: "five-two" and "twenty-ten" give 0.
    const int last = number >= inOrder ? readEnglishNumber(text.substr(word.size() + 1)) : 0;
    return last > 0 && last < 10 ? number + last : 0;
}

// "IV", "IV.", "IV. THE STORM", "Four", "4", "四".
ChapterHeading findBareNumber(Text text) {
    if (text.empty() || text.size() > longestEnglishHeading) return {};
    const Text name = text.ends_with(u'.') ? text.substr(0, text.size() - 1) : text;
    int number = std::ranges::all_of(text, isNumeral) ? readNumber(text) : readRomanNumber(name);
    if (number == 0) number = readEnglishNumber(name);
    const bool isBare = number > 0;
    const size_t end = text.find_first_of(u".:");
    // "IV. THE STORM" is no number as a whole. The dot at 2 has a blank behind it, so "IV" is read
    // as 4. The text comes trimmed, so the title has a first letter.
    if (!isBare && end != text.npos && end + 2 < text.size() && isSpace(text[end + 1])) {
        const Text title = behind(text.substr(end + 1), isSpace);
        if (!isLowerCase(title.front())) number = readRomanNumber(text.substr(0, end));
    }
    if (number == 0) return {};
    return {.kind = HeadingKind::Chapter,
            .counted = ChapterHeading::bareNumber,
            .number = number,
            .isUnsure = true,
            .item = number,
            .isBare = isBare};
}

// "Prologue", "EPILOGUE."
bool isEnglishPart(Text text) {
    if (text.ends_with(u'.') || text.ends_with(u':')) text.remove_suffix(1);
    return std::ranges::any_of(englishParts, [&](Text name) { return equalsInAnyCase(text, name); });
}

}

ChapterHeading findHeading(Text line) {
    Text text = line.substr(countLeadingBlanks(line));
    text.remove_suffix(countTrailingBlanks(text));
    text = withoutOrnaments(text);
    if (isEnglishPart(text)) return {.kind = HeadingKind::Chapter, .isNamed = true};
    // With one blank, as in "CHAPTER IV", the heading counts as bare; "Chapter 7: Home" has two.
    if (isEnglishHeading(text, u"chapter"))
        return {.kind = HeadingKind::Chapter, .isBare = std::ranges::count(text, u' ') == 1};
    for (Text word : {u"volume", u"part", u"book"})
        if (isEnglishHeading(text, word)) return {HeadingKind::Volume};
    // Asked before the limit of longestHeading, as such a line may run to 70 units.
    if (const ChapterHeading bare = findBareNumber(text); bare.number > 0) return bare;
    const int item = readItem(text);
    if (text.empty() || text.size() > longestHeading) return {.item = item};

    if (std::ranges::any_of(namedParts, [&](Text name) { return isNamedPart(text, name); }))
        return {.kind = HeadingKind::Chapter, .isNamed = true};
    if (isNumberInBrackets(text)) return {HeadingKind::Section};
    if (isNumeral(text.front())) return {.kind = findNumberedTitle(text), .item = item};
    if (text.size() > 1 && text.front() == u'卷' && isNumeral(text[1]) &&
        isAtEnd(behind(text.substr(1), isNumeral)))
        return {HeadingKind::Volume};
    // "《书名》第三章 风起" has its 第 at 4, behind 》, and is read from there. The first 第 that stands so
    // decides, even if no number follows it.
    for (size_t i = 0; i < std::min(text.size(), headingReach); ++i) {
        if (text[i] == u'第' && (i == 0 || isSpace(text[i - 1]) || isOneOf(u"》】）", text[i - 1])))
            return findNumberedChapter(text.substr(i + 1));
    }
    return {HeadingKind::None};
}

}
