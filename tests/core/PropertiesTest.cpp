/*
 * Reads, writes and watches properties by name, on small classes made for it. Values arrive boxed
 * in a QVariant and are converted to the property's type, or refused with a line in the log. Paths
 * lead on through objects, lists and maps, and an observer of a path hears the value at its end
 * again whenever something along it is set. The classes carry Q_OBJECT in a source file, so the
 * moc output is included at the end.
 */
#include "platform/core/Properties.h"
#include "platform/core/Classes.h"
#include "tests/core/LogCapture.h"

#include <gtest/gtest.h>

namespace {
class Author : public Object {
    Q_OBJECT
    OBSERVED(QString, name, setName)
};

class Book : public Object {
    Q_OBJECT
    FIELD(QString, title)
    FIELD(int, pages)
    FIELD(double, price)
    FIELD(bool, bought)
    FIELD(QList<Ref<Author>>, editors)
    FIELD(QVariant, extra)
    Q_PROPERTY(int weight READ weight)
    OBSERVED(Ref<Author>, author, setAuthor)
public:
    // The property names no setter, so writing "weight" by key must fail.
    int weight() const { return 300; }
};

class Comic : public Book {
    Q_OBJECT
    FIELD(int, colours)
    FIELD(QString, artist)
};

Ref<Author> author(const QString& name) {
    auto author = make<Author>();
    author->setName(name);
    return author;
}

// Makes Comic available to Classes by its name. Book is not registered and serves below only as
// the type asked for.
REGISTER_CLASS(Comic)
}

TEST(Properties, TakeBoxedValues) {
    // A Comic, so that the keys reach inherited fields as well as its own "colours".
    Comic book;
    struct {
        QString key;
        QVariant value;
        QVariant expected;
    } cases[] = {
        {"pages", 12.9, 12},
        {"pages", "34", 34},
        {"price", 3, 3.0},
        {"bought", 1, true},
        {"bought", QVariant(), false},
        {"title", 5, "5"},
        {"title", QVariant::fromValue(nullptr), QString()},
        {"extra", 7, 7},
        {"colours", qlonglong(4), 4},
    };
    for (const auto& [key, value, expected] : cases) {
        // Fractions are cut, not rounded: 12.9 becomes 12. An invalid value gives false, and a
        // null pointer an empty string.
        EXPECT_TRUE(book.setValueForKey(value, key)) << qPrintable(key);
        EXPECT_EQ(book.valueForKey(key), expected) << qPrintable(key);
    }
}

TEST(Properties, RefuseWhatTheyCannotHoldAndSaySo) {
    LogCapture log;
    Book book;
    book.pages = 5;
    EXPECT_FALSE(book.setValueForKey("many", "pages"));
    EXPECT_TRUE(log.has("Book.pages does not take"));
    EXPECT_FALSE(book.setValueForKey(1, "weight"));
    // A Book is an Object but no Author, so the reference is refused. The refused text above
    // likewise leaves pages at 5.
    EXPECT_FALSE(book.setValueForKey(QVariant::fromValue(make<Book>()), "author"));
    EXPECT_EQ(book.pages, 5);
    EXPECT_FALSE(book.valueForKeyPath("publisher.name").isValid());
    EXPECT_TRUE(log.has("Book has no property publisher"));
    EXPECT_FALSE(hasSetter(book, "weight"));
    EXPECT_TRUE(hasSetter(book, "pages"));
    EXPECT_FALSE(hasSetter(book, "publisher"));
}

TEST(Properties, HoldObjectsAndListsOfThem) {
    Book book;
    // The box is typed as Ref<Object>. What counts is the class of the object in it, which is an
    // Author.
    EXPECT_TRUE(book.setValueForKey(QVariant::fromValue(Ref<Object>(author("Lu"))), "author"));
    EXPECT_EQ(book.valueForKeyPath("author.name"), "Lu");
    EXPECT_TRUE(book.setValueForKeyPath("Xun", "author.name"));
    EXPECT_EQ(book.author()->name(), "Xun");

    const QVariantList editors{QVariant::fromValue(author("A")), QVariant::fromValue(author("B"))};
    EXPECT_TRUE(book.setValueForKey(editors, "editors"));
    ASSERT_EQ(book.editors.size(), 2);
    // A name applied to a list gathers it from the elements, while a number picks one, counted
    // from 0, so editors.1 is "B".
    EXPECT_EQ(book.valueForKeyPath("editors.name"), (QVariantList{"A", "B"}));
    EXPECT_EQ(book.valueForKeyPath("editors.1.name"), "B");
    EXPECT_EQ(refIn<Author>(editors[0])->name(), "A");
    // Asking for the wrong class gives an empty Ref rather than a miscast one.
    EXPECT_FALSE(refIn<Book>(editors[0]));
}

TEST(Properties, AreListedInTheOrderOfDeclaration) {
    // A class's own properties come first, then the inherited ones, and both groups keep the order
    // of declaration.
    EXPECT_EQ(ownProperties(Comic::staticMetaObject), (QStringList{"colours", "artist"}));
    EXPECT_EQ(allProperties(Comic::staticMetaObject).mid(0, 4),
              (QStringList{"colours", "artist", "title", "pages"}));
}

TEST(Properties, PathsLeadThroughMaps) {
    const QVariantMap answer{{"data", QVariantMap{{"title", "T"}, {"none", QVariant()}}}};
    EXPECT_EQ(valueAtPath(answer, "data.title"), "T");
    EXPECT_FALSE(valueAtPath(answer, "data.media.title").isValid());
    // The key exists though its value is invalid. This tells it from "other", which valueAtPath
    // alone could not do.
    EXPECT_TRUE(containsPath(answer, "data.none"));
    EXPECT_FALSE(containsPath(answer, "data.other"));
    EXPECT_FALSE(containsPath(answer, "media.other"));
}

TEST(Observation, DeliversTheCurrentValueAndEverySet) {
    const auto lu = author("Lu");
    QStringList names;
    Object observer;
    auto subscription =
        observe(lu.get(), "name", &observer, [&](const QVariant& v) { names << v.toString(); });
    // An equal value is told again: the first "Lu" came with the subscription, the second comes
    // from this set.
    lu->setName("Lu");
    lu->setName("Xun");
    EXPECT_EQ(names, (QStringList{"Lu", "Lu", "Xun"}));
    subscription.cancel();
    lu->setName("Zhou");
    EXPECT_EQ(names.size(), 3);
}

TEST(Observation, FollowsAPathToNewObjectsAndEndsWithItsObserver) {
    Book book;
    QStringList names;
    auto observer = make<Object>();
    // There is no author yet, so the first value is invalid and is heard as "".
    observe(&book, "author.name", observer, [&](const QVariant& v) { names << v.toString(); });
    const auto first = author("A"), second = author("B");
    book.setAuthor(first);
    first->setName("A2");
    // The watch moves to the new author at once: "B" is heard, and what happens to the first one
    // no longer counts.
    book.setAuthor(second);
    first->setName("unheard");
    second->setName("B2");
    EXPECT_EQ(names, (QStringList{"", "A", "A2", "B", "B2"}));
    // No subscription was kept, so the observer's end alone must stop the deliveries.
    observer = nullptr;
    second->setName("unheard");
    EXPECT_EQ(names.size(), 5);
}

TEST(Classes, AreMadeByName) {
    LogCapture log;
    EXPECT_TRUE(Classes::make<Book>("Comic"));
    EXPECT_FALSE(Classes::make("Magazine"));
    EXPECT_TRUE(log.has("there is no class Magazine"));
}

TEST(Object, KeepsAttachedValues) {
    Object object;
    object.attach("content", "text");
    EXPECT_EQ(object.attached("content"), "text");
    EXPECT_FALSE(object.attached("other").isValid());
    // After an empty value is attached, reading gives the same as for a name that was never
    // attached.
    object.attach("content", {});
    EXPECT_FALSE(object.attached("content").isValid());
}

// Records are saved on any thread, and what watches the application's events lives on the main one.
TEST(Object, TellsNobodyOfAttachedValues) {
    struct Watcher : QObject {
        bool eventFilter(QObject*, QEvent*) override { return ++events; }
        int events = 0;
    } watcher;
    Object object;
    object.installEventFilter(&watcher);
    // A dynamic property set through QObject would send an event, which the filter would count.
    // Attaching must send none.
    object.attach("content", "text");
    EXPECT_EQ(watcher.events, 0);
}

#include "PropertiesTest.moc"
