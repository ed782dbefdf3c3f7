/*
 * Generates random XHTML to put layout under stress. write starts a recursion in which blocks
 * calls block, and block may call blocks again through divs, tables and lists, each time with a
 * greater depth that finally allows only paragraphs. All choices draw from one generator, so an
 * added or moved draw changes everything that follows it for the same seed.
 */
#pragma once

#include <random>
#include <string>

namespace engine::test {

// Chapters as nobody would write them, the same ones each time.
class RandomChapter {
public:
    RandomChapter(unsigned seed, bool isWild) : random(seed), isWild(isWild) {}

    std::string write() { return blocks(0, 12); }

private:
    // The plain remainder depends on nothing but the generator's numbers, which the standard fixes
    // for a seed; the results of a std distribution may differ between libraries. The limit must
    // be above 0.
    int below(int limit) { return static_cast<int>(random() % static_cast<unsigned>(limit)); }
    bool isOneIn(int count) { return below(count) == 0; }
    template <size_t Count>
    std::string one(const char* const (&of)[Count]) {
        return of[below(Count)];
    }

    std::string words(int most) {
        std::string text;
        for (int left = 1 + below(most); left > 0; --left)
            text += one({"the", "quick", "fox", "extraordinary", "circumstances", "国家的书在这里。",
                         "“读书”", "一二三四五六七八九十", "example.com/a-long/address"}) +
                    " ";
        return text;
    }
    std::string style(int depth) {
        if (!isOneIn(3)) return "";
        // Empty in tame chapters and below depth 2, so that a third of the styles there come out
        // as style=''.
        const std::string floating =
            !isWild || depth > 2 ? "" : one({"float:left;width:40%", "float:right", "float:left"});
        return " style='" +
               (isOneIn(3) ? floating
                           : one({"page-break-before:always", "page-break-after:always",
                                  "page-break-inside:avoid", "page-break-after:avoid", "display:inline-block",
                                  "margin:1em 0", "clear:both", "text-align:center",
                                  "margin:1em;padding:1em;border:1px solid red", "font-size:1.5em"})) +
               "'";
    }
    // The names tell the sizes of the pictures. The files themselves are not written here.
    std::string picture() {
        return "<img src='" + one({"40x60", "300x200", "300x400", "300x3000"}) + ".bmp'/>";
    }

    std::string aside() {
        return "<span style='float:" + one({"left", "right"}) + "'>" + words(2) + "</span>";
    }

    std::string inlines() {
        std::string text;
        // Makes 1 to 4 pieces. Six of the ten numbers have a case of their own, and the other four
        // give plain words, so text prevails.
        for (int left = 1 + below(4); left > 0; --left)
            switch (below(10)) {
            case 0:
                text += "<b>" + words(4) + (isWild && isOneIn(3) ? aside() + words(4) : "") + "</b>";
                break;
            case 1:
                text += isWild ? aside() : "<span style='color:red'>" + words(2) + "</span>";
                break;
            case 2:
                text += picture();
                break;
            case 3:
                text += "<br/>";
                break;
            case 4:
                text += "<ruby>字<rt>z</rt></ruby>";
                break;
            case 5:
                text += "<q>" + words(8) + "</q>";
                break;
            default:
                text += words(30);
            }
        return text;
    }
    std::string blocks(int depth, int most) {
        std::string text;
        for (int left = 1 + below(most); left > 0; --left)
            text += block(depth);
        return text;
    }
    std::string block(int depth) {
        // Beyond depth 3 the kind is 0, a paragraph, which ends the recursion. Otherwise 12
        // numbers are shared out: 0 to 4 paragraph, 5 heading, 6 and 7 div, 8 gallery, 9 table, 10
        // and 11 list.
        const int kind = depth > 3 ? 0 : below(12);
        if (isOneIn(15)) return "<p class='caption'>" + words(8) + "</p><p>" + picture() + "</p>";
        if (kind < 5) return "<p" + style(depth) + ">" + inlines() + "</p>";
        if (kind == 5) return "<h3>" + words(5) + "</h3>";
        if (kind < 8) return "<div" + style(depth) + ">" + blocks(depth + 1, 4) + "</div>";
        if (kind == 8) return gallery();
        // In a tame chapter a 9 inside a table becomes a list, so tables don't nest.
        return kind == 9 && (isWild || !isInTable) ? table(depth) : list(depth);
    }
    std::string gallery() {
        std::string text;
        for (int left = 2 + below(2); left > 0; --left)
            text += "<div>" + picture() + "<p>" + words(isOneIn(5) ? 200 : 8) + "</p></div>";
        return "<div class='zq-gallery'>" + text + (isOneIn(4) ? "<p>" + words(5) + "</p>" : "") + "</div>";
    }
    std::string table(int depth) {
        const int columns = 1 + below(3);
        // Must be set before the cells are made, since their blocks ask for it. One flag is
        // enough: it matters only in tame chapters, where no inner table can clear it early.
        isInTable = true;
        std::string text = isOneIn(3) ? "<caption>" + words(8) + "</caption>" : "";
        for (int row = 1 + below(6); row > 0; --row) {
            text += "<tr>";
            for (int column = 0; column < columns; ++column)
                text += "<td" + one({"", "", " rowspan='2'", " colspan='2'", " valign='middle'"}) + ">" +
                        (isOneIn(8) ? blocks(depth + 2, 2) : words(isOneIn(9) ? 150 : 12)) + "</td>";
            text += "</tr>";
        }
        isInTable = false;
        return "<table border='1'>" + text + "</table>";
    }
    std::string list(int depth) {
        std::string text;
        // Blocks in an item go two levels deeper, so a list at depth 0 can hold one at depth 2,
        // whose own blocks at depth 4 are mere paragraphs.
        for (int left = 1 + below(6); left > 0; --left)
            text += "<li>" + inlines() + (isOneIn(4) ? block(depth + 2) : "") + "</li>";
        return (isOneIn(3) ? "<ul style='page-break-inside:avoid'>" : "<ul>") + text + "</ul>";
    }

    std::mt19937 random;
    const bool isWild; // with floats, and tables in tables
    bool isInTable = false;
};

}
