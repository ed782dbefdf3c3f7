/*
 * Adds the essays and early chapters to the seeded articles, then gives them an audience.
 * Paragraphs become new rows or extend existing ones, e-books yield the early chapters, and only
 * then do views, praises and comments follow, since that last pass reads its articles back from
 * the table. Numbers and readers are computed from the article's id rather than drawn at random,
 * so they come out the same each time for the same rows.
 */
#include "standin/Topic.h"
#include "standin/articles/Articles.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/pictures/Pictures.h"
#include "standin/users/People.h"

// "essays.txt" has a paragraph for each article. Its first line is
//     id | type | channel | author | days ago | scene | titles of books | title
// and the others are its text. One with only an id and books gives an older article those books.
namespace standin {
namespace {
QString idsOfTitles(World& world, const QString& titles) {
    QStringList ids;
    // Spaces part the titles, so a title that itself contains a space can't be named in
    // essays.txt.
    for (const QString& title : titles.split(' ', Qt::SkipEmptyParts))
        ids << QString::number(bookTitled(world, title));
    return ids.join(',');
}

void seedEssay(World& world, const QStringList& lines) {
    QStringList head = lines.first().split('|');
    for (QString& field : head)
        field = field.trimmed();
    const qint64 id = head[0].toLongLong();
    // Two fields mean the short form. The article must already be in the table, as its old content
    // is read and the new lines are put after it; its first line, and so its remark, stays the
    // same.
    if (head.size() == 2) {
        const QString content = world.get("articles", id).text("content") + '\n' + lines.mid(1).join('\n');
        return world.update("articles", id, {{"books", idsOfTitles(world, head[1])}, {"content", content}});
    }
    // The full form needs all eight fields. Subtracting id % 1000 milliseconds keeps articles of
    // the same day apart: 880012 is set 12 ms back, 880013 13 ms.
    world.insert("articles", {{"id", id},
                              {"type", head[1].toInt()},
                              {"channelId", head[2].toInt()},
                              {"userId", head[3].toInt()},
                              {"created", world.daysAgo(head[4].toDouble()) - id % 1000},
                              {"picture", head[5].isEmpty() ? "" : pictureAddress(head[5])},
                              {"books", idsOfTitles(world, head[6])},
                              {"title", head[7]},
                              {"content", lines.mid(1).join('\n')}});
}

// Of the newest e-books, two a day.
void seedEarlyChapters(World& world) {
    int number = 0;
    for (const Row& book : world.rows("SELECT * FROM books WHERE mediaType = ? AND work != 'moby-dick' "
                                      "ORDER BY publishDate DESC, id LIMIT 24",
                                      {int(MediaType::EBook)})) {
        // Counting from 1 gives the ids 880201 to 880224 at most, which lie in the range that gets
        // readers below. The first is 0.1 days old, the second 0.6, the 24th 11.6; each fifth has
        // no picture.
        number++;
        const QString content = book.text("descs") + '\n' + book.text("recommandWords") + "\n关于作者：" +
                                book.text("author") + "，" + book.text("authorIntroduction");
        world.insert("articles", {{"id", 880200 + number},
                                  {"type", int(ArticleType::EarlyChapters)},
                                  {"created", world.daysAgo(number * 0.5 - 0.4)},
                                  {"picture", number % 5 ? pictureAddress(number) : ""},
                                  {"books", book.text("id")},
                                  {"title", "《" + book.text("title") + "》：" + book.text("subTitle")},
                                  {"content", content}});
    }
}

void seedReaders(World& world, const Row& article, const QStringList& remarks) {
    const qint64 id = article.number("id"), created = article.number("created");
    const Target target = targetOfArticle(article.number("type"), id);
    // As 3 and 10 have no common factor, up to ten turns give ten different people. The loops
    // below take at most seven, so nobody praises an article twice.
    const auto reader = [id](qint64 turn) { return People::shen + (id + turn * 3) % 10; }; // not lin or zhou
    const auto time = [&](qint64 turn) {
        // A step is an eighth of the article's age, but at most 50 minutes. The latest use,
        // time(5), is six steps, so it stays before now: an article 144 minutes old has steps of
        // 18 minutes and its author's answer after 108.
        return created + std::min<qint64>((world.now() - created) / 8, 3'000'000) * (turn + 1);
    };
    // The operators run from left to right: id * id, then % 97, then * 53. That gives 180 to 5268
    // views, and the square needs the 64 bits of id.
    world.update("articles", id, {{"views", 180 + id * id % 97 * 53}});
    for (int turn = 0; turn < 1 + id % 7; ++turn)
        addPraise(world, target, reader(turn));
    qint64 last = 0;
    // Articles whose id divides by 5 get no comments; last then stays 0 and no answer is written.
    // The list of remarks must not be empty, as its size is the divisor.
    for (int turn = 0; turn < id % 5; ++turn)
        last = addComment(world, target, reader(turn), remarks[(id * 5 + turn * 7) % remarks.size()], {},
                          {{"created", time(turn)}});
    const qint64 author = authorOfArticle(world, article);
    // The author answers the last comment, on odd ids only, and not when that comment is the
    // author's own.
    if (const Row comment = world.find("comments", last);
        comment && id % 2 && comment.number("userId") != author)
        addComment(world, target, author, "谢谢你读到这里，读完了记得回来聊聊。", comment,
                   {{"created", time(5)}});
}
}

STANDIN_SEED(essays, articles, channelPages) {
    // One blank line parts two essays. An empty paragraph must not occur, since seedEssay takes
    // the first line without asking whether there is one.
    for (const QString& essay : QString(topicFile("articles/essays.txt")).split("\n\n"))
        seedEssay(world, essay.split('\n', Qt::SkipEmptyParts));
    seedEarlyChapters(world);

    const QStringList remarks = QString(topicFile("articles/remarks.txt")).split('\n', Qt::SkipEmptyParts);
    for (const Row& article : world.rows("SELECT * FROM articles WHERE id BETWEEN 880009 AND 880999"))
        seedReaders(world, article, remarks);
    // The older articles get views only: 880003 has 900 + 3 * 417 = 2151.
    world.run("UPDATE articles SET views = 900 + id % 10 * 417 WHERE id < 880009");
}
}
