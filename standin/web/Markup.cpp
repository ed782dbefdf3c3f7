/*
 * Builds the HTML of the web pages out of strings: small pieces for one book, lists made by
 * filling a pattern, and the page that wraps them. A tap travels as the name of a handler and its
 * JSON in two attributes, both written by calling. Headings and the texts of books are escaped
 * where they enter a piece, while body, content and opening are taken as finished HTML, so a
 * caller has to escape what he puts there himself.
 */
#include "standin/web/Markup.h"

#include "standin/books/Books.h"

#include <QJsonDocument>

namespace standin {
namespace {
QString escaped(const Row& row, const char* column) { return row.text(column).toHtmlEscaped(); }

QString priceTag(const Row& book) {
    const qint64 unit = book.number("priceUnit");
    // A unit price counts only if the book isn't sold whole; it then wins over price, so a unit of
    // 5 shows as 5铃铛/千字. Otherwise a price of 1250 shows as ￥12.50, and a price of 0 as free, even
    // if there is a unit.
    const bool isSoldByChapter = unit > 0 && !book.flag("isSoldWhole");
    if (book.number("price") > 0 && !isSoldByChapter)
        return QString("<b class=price>￥%1</b>").arg(book.number("price") / 100.0, 0, 'f', 2);
    if (!isSoldByChapter) return "<b class='price free'>免费</b>";
    return QString("<b class=price>%1铃铛/%2</b>")
        .arg(unit)
        .arg(book.number("mediaType") == MediaType::Comic ? "话" : "千字");
}

QString coverImage(const Row& book) { return "<img class=cover src='" + coverOf(book) + "'>"; }

// Fills a pattern's {call}, {cover}, {title}, {author}, {price}, {words} and {place} for each book.
QString eachBook(const Rows& books, const QString& pattern) {
    QString all;
    int place = 0;
    for (const Row& book : books) {
        // place grows here, so rowNum starts at 1 and agrees with {place} below.
        const QString call = markup::calling("toProduct", {{"id", book.text("id")},
                                                           {"mediaId", book.text("id")},
                                                           {"mediaType", book["mediaType"]},
                                                           {"way", "bookStore"},
                                                           {"showType", "column"},
                                                           {"showTypeId", book["categoryId"]},
                                                           {"rowNum", ++place}});
        // descs goes in last, so a description that itself contains something like {title} stays
        // as it is.
        all += QString(pattern)
                   .replace("{call}", call)
                   .replace("{cover}", coverImage(book))
                   .replace("{price}", priceTag(book))
                   .replace("{place}", QString::number(place))
                   .replace("{author}", escaped(book, "author"))
                   .replace("{title}", escaped(book, "title"))
                   .replace("{words}", escaped(book, "descs"));
    }
    return all;
}

QString compact(const QJsonObject& data) { return QJsonDocument(data).toJson(QJsonDocument::Compact); }
}

// One arg() with all three strings fills the places in a single pass, so a %1 inside the body
// stays text.
ServerAnswer markup::page(const QString& title, const QString& body, const QString& opening) {
    return answerWithHtml(QString("<!DOCTYPE html><html lang=zh-CN><meta charset=utf-8><title>%1</title>"
                                  "<link rel=stylesheet href='/web/style.css'><body>%2%3"
                                  "<script src='/web/page.js'></script>")
                              .arg(title.toHtmlEscaped(), body, opening));
}

// The JSON stands between double quotes and would end at its own first quote if it weren't
// escaped. The handler stands without quotes, so it has to be a single word.
QString markup::calling(const QString& handler, const QJsonObject& data) {
    return QString("data-call=%1 data-with=\"%2\"").arg(handler, compact(data).toHtmlEscaped());
}

QString markup::opening(const QString& title, const QString& address) {
    return calling("toH5Page", {{"title", title}, {"url", address}});
}

// A hidden element that carries a call without needing a tap; pages pass it to page as its
// opening.
QString markup::atOnce(const QString& handler, const QJsonObject& data) {
    return "<i hidden class=at-once " + calling(handler, data) + "></i>";
}

QString markup::section(const QString& heading, const QString& content, const QString& more) {
    // The heading is also the title of the page behind the link. Without an address there is no
    // link.
    const QString link = more.isEmpty() ? QString() : "<a " + opening(heading, more) + ">更多 ›</a>";
    return QString("<section><header><h2>%1</h2>%2</header>%3</section>")
        .arg(heading.toHtmlEscaped(), link, content);
}

// kind is a class for the style sheet and goes in as it is.
QString markup::hero(const QString& kind, const QString& heading, const QString& line) {
    return QString("<div class='hero %1'><h1>%2</h1><p>%3</p></div>")
        .arg(kind, heading.toHtmlEscaped(), line.toHtmlEscaped());
}

QString markup::covers(const Rows& books) {
    return "<div class=covers>" +
           eachBook(books, "<a {call}>{cover}<h3>{title}</h3><small>{author}</small>{price}</a>") + "</div>";
}

QString markup::listing(const Rows& books) {
    return eachBook(books, "<a class=book {call}>{cover}<div><h3>{title}</h3><p>{words}</p>"
                           "<footer><small>{author}</small>{price}</footer></div></a>");
}

QString markup::ranking(const Rows& books) {
    return eachBook(books, "<a class='book ranked' {call}><em>{place}</em>{cover}"
                           "<div><h3>{title}</h3><small>{author}</small></div>{price}</a>");
}

// The covers carry no call of their own, so a stack can stand inside a link, as in the store's
// banners.
QString markup::bookStack(const Rows& books) {
    QString all;
    for (const Row& book : books)
        all += coverImage(book);
    return "<div class=stack>" + all + "</div>";
}
}
