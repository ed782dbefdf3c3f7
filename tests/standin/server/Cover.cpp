/*
 * Draws a book's cover as SVG, so no picture files are needed. The file name is split at the mark:
 * what stands before it picks the colour and the title, and the first letter after it picks the
 * size. All sizes share one view box of 210 by 300, so the positions in the drawing hold for each
 * of them.
 */
#include "tests/standin/server/Cover.h"

#include "tests/standin/server/StandIn.h"

#include <QFile>
#include <QFileInfo>
#include <QJsonDocument>
#include <QSize>

namespace {
const QString mark = "_cover_";

QString titleOf(const QString& book) {
    QFile file(StandIn::folder() + "/books/titles.json");
    if (!file.open(QIODevice::ReadOnly)) return {};
    // A book that is not listed, or a file that does not parse, also gives an empty title; the
    // cover is then drawn without text.
    return QJsonDocument::fromJson(file.readAll())[book].toString();
}

QSize sizeOf(QChar letter) {
    static const QMap<QChar, QSize> sizes{{'a', {210, 300}}, {'b', {182, 260}}, {'d', {126, 180}},
                                          {'e', {112, 160}}, {'f', {98, 140}},  {'g', {84, 120}},
                                          {'h', {70, 100}},  {'i', {280, 400}}, {'j', {252, 360}},
                                          {'k', {154, 220}}, {'l', {140, 200}}};
    // The fallback has the same 7:10 shape as the sizes in the table and the view box, so a cover
    // is scaled but never distorted.
    return sizes.value(letter, {168, 240});
}

QString line(const QString& text, int top) {
    // Both values are filled in by one call, so a title containing "%1" stays as it is; escaping
    // keeps "&" or "<" from breaking the SVG.
    return QStringLiteral("<text x='105' y='%1' font-size='30' text-anchor='middle' fill='#ffffff' "
                          "font-family='Noto Serif CJK SC, Noto Sans CJK SC'>%2</text>")
        .arg(QString::number(top), text.toHtmlEscaped());
}
}

bool isCover(const QString& path) { return path.contains(mark); }

ServerAnswer drawnCover(const QString& path) {
    // The colour is chosen by a hash with the fixed seed 0, so it does not depend on a seed that
    // differs between processes.
    static const QStringList colours{"#8c4a3c", "#2f5d62", "#5b4a7d", "#a0703a",
                                     "#3d6b45", "#34527a", "#7a3b55"};
    const QString name = QFileInfo(path).fileName();
    const QString book = name.section(mark, 0, 0);
    // The added space keeps [0] valid when nothing follows the mark; it is not in the table and so
    // leads to the fallback size.
    const QSize size = sizeOf((name.section(mark, 1) + ' ')[0]);
    const QString title = titleOf(book);
    QString svg =
        QStringLiteral("<svg xmlns='http://www.w3.org/2000/svg' width='%1' height='%2' viewBox='0 0 210 300'>"
                       "<rect width='210' height='300' fill='%3'/>"
                       "<rect width='12' height='300' fill='#000000' fill-opacity='0.18'/>"
                       "<rect x='30' y='34' width='150' height='2' fill='#ffffff' fill-opacity='0.6'/>"
                       "<rect x='30' y='262' width='150' height='2' fill='#ffffff' fill-opacity='0.6'/>")
            .arg(QString::number(size.width()), QString::number(size.height()),
                 colours[qHash(book, 0) % colours.size()]);
    // The lines stand at 100, 142, 184 and 226; the next would be at 268, so a title is cut after
    // four lines or 20 characters.
    constexpr int lineLength = 5;
    for (int start = 0, top = 100; start < title.size() && top < 250; start += lineLength, top += 42)
        svg += line(title.mid(start, lineLength), top);
    return {200, {{"Content-Type", "image/svg+xml"}}, svg.toUtf8() + "</svg>"};
}
