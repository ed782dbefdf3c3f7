// Which style sheets hold for the file of a BookReader.

#include "engine/book/BookResources.h"
#include "engine/css/MediaQuery.h"
#include "engine/epub/CEpubBook.h"
#include "engine/files/ZLFile.h"
#include "engine/readers/BookReader.h"
#include "engine/text/Paths.h"

#include <algorithm>
#include <functional>
#include <utility>

namespace engine {

namespace {

// The key holds the text of style elements, so its length stands for the parsing to be done, and
// merging adds a flat 16384. A key of 616 bytes costs 17000.
double costOfSheet(const std::string& key) {
    constexpr double costOfMerging = 16 << 10;
    return static_cast<double>(key.size()) + costOfMerging;
}

// What a book that sets its pages itself doesn't say, its maker has seen so.
constexpr std::string_view rulesOfFixedPages = R"(
body {line-height: 1.2em}
h1, h2, h3, h4, h5, h6 {line-height: inherit; text-align: inherit}
h1 {font-size: 2em; margin: 0.67em 0}
h2 {font-size: 1.5em; margin: 0.83em 0}
h3 {font-size: 1.17em; margin: 1em 0}
h4 {font-size: 1em; margin: 1.33em 0}
p, ul, ol, dl {margin: 1em 0}
li, dt {margin: 0}
blockquote {margin: 1em 40px; font-size: 1em}
table {margin: 0; font-size: 1em; line-height: inherit}
)";

}

// Sheets made of the same parts are shared by all files of the book.
void BookReader::useStyleSheet(const std::string& key, const std::function<void(CSSStyleSheet&)>& compose) {
    styleWork.spend(costOfSheet(key));
    setStyleSheet(key, compose);
}

// compose runs only when no sheet is kept under the key. So the key has to name what compose
// reads: texts or paths and, by its own key, the sheet merged below them.
void BookReader::setStyleSheet(const std::string& key, const std::function<void(CSSStyleSheet&)>& compose) {
    StyleSheetCache& sheets = BookResources::getInstance().getStyleSheets();
    auto composed = sheets.get(key);
    if (!composed) {
        auto sheet = std::make_shared<CSSStyleSheet>(mediaPageOf(getPageStyle()));
        compose(*sheet);
        composed = sheets.put(key, std::move(sheet));
    }
    // Not before compose has run, since callbacks merge the sheet held here until now. The key is
    // replaced along with it, as later keys are built upon it.
    styleSheet = std::move(composed);
    styleSheetKey = key;
}

void BookReader::useRulesOfFixedPages() {
    if (!isPrePaginated()) return;
    const CSSStyleSheetPtr usual = styleSheet;
    // The fixed rules are parsed first and the usual sheet is merged behind them. The prefix keeps
    // the result apart from the usual sheet in the cache.
    setStyleSheet("fixed\n" + styleSheetKey, [&](CSSStyleSheet& sheet) {
        sheet.parseText(rulesOfFixedPages, {});
        sheet.merge(usual.get());
    });
}

void BookReader::addStyleElement(std::string text) { ownStyleSheets.push_back({{}, std::move(text)}); }

// The last one wins. Of the sheet before them, what is said for classes and ids no longer holds.
void BookReader::useOwnStyleSheets() {
    if (ownStyleSheets.empty()) return;
    std::string key;
    // A style element is told by its folder and text, so equal ones in files of one folder share a
    // sheet. A linked sheet goes by its path alone.
    for (const OwnStyleSheet& own : ownStyleSheets)
        key += (own.path.empty() ? fileFolder(filePath) + '\n' + own.text : own.path) + '\n';
    useStyleSheet(key + styleSheetKey, [&](CSSStyleSheet& sheet) {
        // Backward, so that the last sheet is merged first and the older ones come behind it.
        for (auto own = ownStyleSheets.rbegin(); own != ownStyleSheets.rend(); ++own) {
            CSSStyleSheet written(mediaPageOf(getPageStyle()));
            if (own->path.empty()) written.parseText(own->text, filePath);
            sheet.merge(own->path.empty() ? &written : loadStyleSheet(own->path).get());
        }
        sheet.keepFirstParagraphsEven();
        sheet.mergeReaders(styleSheet.get());
    });
    ownStyleSheets.clear();
}

void BookReader::addStyleInText(const std::string& text, bool isInDrawing) {
    if (text.empty()) return;
    // Sheets that still wait go in first, so that styleSheet and styleSheetKey cover them when the
    // new key is built.
    useOwnStyleSheets();
    // Outside of fixed pages a drawing goes by its own sheets alone.
    const bool isApart = isInDrawing && !isPrePaginated() && !sheetAroundDrawing;
    const std::string key = filePath + '\n' + text + '\n' + (isApart ? "" : styleSheetKey);
    if (!styleWorkInText.trySpend(costOfSheet(key))) return;
    // The first style in such a drawing puts the text's sheet and key aside, so the merge below
    // starts without them. A second one finds sheetAroundDrawing set and builds on the drawing's
    // own sheet.
    if (isApart) sheetAroundDrawing.emplace(styleSheetKey, std::exchange(styleSheet, nullptr));
    setStyleSheet(key, [&](CSSStyleSheet& sheet) {
        sheet.parseText(text, filePath);
        sheet.merge(styleSheet.get());
    });
    composeStyleSheet();
    if (!isInDrawing) return;
    // It holds for the drawing itself as well.
    for (auto open = std::ranges::find(labels, TagKind::Svg, &BaseLabel::getKind); open != labels.end();
         ++open)
        isPrePaginated() ? styleLabel(**open) : styler.repaint(**open);
}

void BookReader::addLinkedStyleSheet(const std::string& href) {
    if (book->isRevisionUpTo13()) return;
    const bool isInText = !labels.empty();
    if (isInText) return addStyleInText("@import '" + href + "';", false);
    // Query and fragment are no part of the file's name: "main.css?v=2" looks for "main.css".
    std::string path = resolveLink(href.substr(0, href.find_first_of("?#")));
    if (ZLFile(path).exists()) ownStyleSheets.push_back({std::move(path), {}});
}

void BookReader::composeStyleSheet() {
    useOwnStyleSheets();
    styler.setBasePath(filePath);
    styler.setStyleSheet(styleSheet);
    if (styleSheet) BookResources::getInstance().useFonts(book.get(), styleSheet->fontFaces());
}

}
