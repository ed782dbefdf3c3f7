/*
 * Builds a PDF in memory for the reader tests. The objects are gathered in a list whose order
 * gives their numbers, index 0 being object 1, and are written out at the end together with the
 * table of their offsets. Links are worked out before their targets exist, so the order of
 * appending must keep to firstPage and firstPart.
 */
#pragma once

#include <QByteArray>
#include <QList>

// A document of pages of 600 × 800, each with its number, a black square and some lines of text. With
// contents it has a "Part" every ten pages.
inline QByteArray samplePdf(int pages, bool hasContents = true) {
    // Objects 1 to 4 are the catalog, the page tree, the font and the outlines. Each page then
    // takes two, itself and its drawing, so with 101 pages the parts begin at 5 + 202 = 207, and
    // there are (101 + 9) / 10 = 11 of them.
    constexpr int firstPage = 5, pagesAPart = 10;
    const int firstPart = firstPage + 2 * pages,
              parts = hasContents ? (pages + pagesAPart - 1) / pagesAPart : 0;
    const auto text = [](auto value) { return QByteArray::number(value); };
    const auto link = [&](int object) { return text(object) + " 0 R "; };

    QByteArray kids;
    for (int page = 0; page < pages; ++page)
        kids += link(firstPage + 2 * page);
    QList<QByteArray> objects{"<</Type/Catalog/Pages 2 0 R/Outlines 4 0 R>>",
                              "<</Type/Pages/Count " + text(pages) + "/Kids[" + kids + "]>>",
                              "<</Type/Font/Subtype/Type1/BaseFont/Times-Roman>>",
                              parts ? "<</First " + link(firstPart) + "/Last " + link(firstPart + parts - 1) +
                                          ">>"
                                    : QByteArray("<<>>")};
    for (int page = 0; page < pages; ++page) {
        QByteArray drawing = "480 680 60 60 re f BT /F 36 Tf 60 700 Td (Page " + text(page + 1) +
                             ") Tj /F 14 Tf 0 -30 Td 18 TL ";
        // The ' operator moves down by the leading of 18 before it writes, so 33 lines run from
        // 652 to 76 and stay on the page.
        for (int line = 0; line < 33; ++line)
            drawing +=
                "(The river rose in the night, and the moon came up from the sea over both of its banks.)' ";
        drawing += "ET";
        objects
            << "<</Type/Page/Parent 2 0 R/MediaBox[0 0 600 800]/Resources<</Font<</F 3 0 R>>>>/Contents " +
                   link(firstPage + 2 * page + 1) + ">>"
            << "<</Length " + text(drawing.size()) + ">>stream\n" + drawing + "\nendstream";
    }
    // Part 8 has index 7 and leads to page index 70. The first part has no /Prev and the last no
    // /Next.
    for (int part = 0; part < parts; ++part)
        objects << "<</Title(Part " + text(part + 1) + ")/Parent 4 0 R/Dest[" +
                       link(firstPage + 2 * pagesAPart * part) + "/Fit]" +
                       (part > 0 ? "/Prev " + link(firstPart + part - 1) : QByteArray()) +
                       (part + 1 < parts ? "/Next " + link(firstPart + part + 1) : QByteArray()) + ">>";

    QByteArray file = "%PDF-1.4\n", table = "xref\n0 " + text(objects.size() + 1) + "\n0000000000 65535 f \n";
    for (int i = 0; i < objects.size(); ++i) {
        // The offset is taken before the object is appended. An entry must be exactly 20 bytes,
        // hence the padding to ten digits and the space before the line break.
        table += text(file.size()).rightJustified(10, '0') + " 00000 n \n";
        file += text(i + 1) + " 0 obj\n" + objects[i] + "\nendobj\n";
    }
    return file + table + "trailer<</Root 1 0 R/Size " + text(objects.size() + 1) + ">>\nstartxref\n" +
           text(file.size()) + "\n%%EOF";
}
