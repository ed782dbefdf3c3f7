#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/http/FileAnswers.h"
#include "standin/pictures/Pictures.h"
#include "standin/web/Markup.h"

// An article's body: its picture and text, some pages of the book that it presents, and links to its books.
namespace standin {
namespace {
const QString bodyStyle = R"(<meta charset=utf-8><style>
body { margin: 0 8px; font-size: 16px; line-height: 1.8; color: #474747 }
p { padding: 4px 0; text-align: justify }
p.verse { padding: 0; text-align: center; line-height: 1.6 }
img { border-radius: 6px; width: calc(100% - 8px) }
h2, h3 { margin: 22px 5px 6px; color: #222; font-size: 17px }
h2 { border-left: 3px solid #F0605A; padding-left: 9px; line-height: 1.2 }
h3 { font-size: 15px; text-align: center }
a { color: #2390EC }
</style>)";

// The application gives the paragraphs of an article their margins, but a guide only one around all.
const QString guideStyle = R"(<style>
body { padding: 0 8px }
p { margin: 5px 0 }
h2 { margin-left: 0 }
img { width: 100% }
</style>)";

QString paragraphHtml(const QString& text) {
    if (text.startsWith("## ")) return "<h3>" + text.mid(3).toHtmlEscaped() + "</h3>";
    if (text.startsWith("> ")) return "<p class=verse>" + text.mid(2).toHtmlEscaped() + "</p>";
    return "<p>" + text.toHtmlEscaped() + "</p>";
}

QString pictureHtml(const QString& address) {
    return address.isEmpty() ? "" : "<img src=\"" + address.toHtmlEscaped() + "\">";
}

QString excerptHtml(const Row& book) {
    constexpr int mostParagraphs = 110;
    QStringList lines;
    for (const Chapter& chapter : chaptersOf(book.text("work")).mid(0, 3))
        lines << "## " + chapter.title << chapter.paragraphs;
    lines = lines.mid(0, mostParagraphs);
    if (lines.size() == mostParagraphs) // it ends before a heading, not within a poem
        while (lines.size() > 1 && !lines.takeLast().startsWith("## ")) {
        }
    QString html = "<h2>读几页《" + book.text("title").toHtmlEscaped() + "》</h2>";
    for (const QString& line : lines)
        html += paragraphHtml(line);
    return html;
}

QString bookLinksHtml(const Rows& books) {
    QString html = "<h2>文中的书</h2>";
    for (const Row& book : books) {
        const QJsonObject product{
            {"id", book.text("id")}, {"mediaId", book.text("id")}, {"mediaType", book["mediaType"]}};
        html += "<p><a " + markup::calling("toProduct", product) + ">《" +
                book.text("title").toHtmlEscaped() + "》</a>" + book.text("recommandWords").toHtmlEscaped() +
                "</p>";
    }
    return html + "<script src='" + served("/web/page.js") + "'></script>";
}
}

STANDIN_PATH(articleBody, "/article/body") {
    const Row article = articleWithId(world, call.number("id"));
    const bool isGuide = article.number("type") == ArticleType::Guide;
    QString html = bodyStyle + (isGuide ? guideStyle : "") + pictureHtml(article.text("picture"));
    for (const QString& paragraph : article.text("content").split('\n', Qt::SkipEmptyParts))
        html += "<p>" + paragraph.toHtmlEscaped() + "</p>";
    const Rows books = booksOfArticle(world, article);
    if (books.isEmpty()) return answerWithHtml(html);
    if (isGuide) return answerWithHtml(html + bookLinksHtml(books));
    return answerWithHtml(html + excerptHtml(books.first()) +
                          pictureHtml(pictureAddress(int(article.number("id") % 100 + 30))));
}
}
