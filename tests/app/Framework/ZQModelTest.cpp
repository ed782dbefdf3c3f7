/*
 * Checks how ZQModel fills objects from a parsed answer and writes them as JSON. The test classes
 * state with JSON_FIELD where a field stands in the answer. read() hands the answer to
 * modelWithDictionary, which returns the model, or null with an error that names the place at
 * fault. The tests start from one shared envelope with just the values a book request needs and
 * change it through with().
 */
#include "app/ZQFramework/Network/ZQRequest.h"

#include <gtest/gtest.h>

// A plain FIELD is looked up under its own name and is required. The "?" alone keeps the field's
// name but makes it optional.
class TestAuthor : public ZQModel {
    Q_OBJECT
    FIELD(QString, name)
    JSON_FIELD(int, age, "?")
};

class TestPoet : public TestAuthor {
    Q_OBJECT
    FIELD(QString, poem)
};

// Paths lead from the top of the answer, one dot for each step down. A "?" at the end allows the
// value to be absent, and "-" keeps the field out of both reading and writing.
class TestBookRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, title, "data.media.title")
    JSON_FIELD(double, price, "data.media.price?")
    JSON_FIELD(Ref<TestAuthor>, translator, "data.translator?")
    JSON_FIELD(QList<Ref<TestAuthor>>, authors, "data.authors?")
    JSON_FIELD(QStringList, tags, "data.tags?")
    JSON_FIELD(QString, shownTitle, "-")
public:
    // Chooses the class for each dictionary: one with a "poem" becomes a TestPoet, and null leaves
    // it at the class the field declares.
    ModelClass modelClassForElementDictionary(const QVariantMap& dictionary) const override {
        return dictionary.contains("poem") ? modelClass<TestPoet>() : nullptr;
    }
};

// Moves an inherited field to another place without declaring it again.
class TestRenamedRequest : public TestBookRequest {
    Q_OBJECT
    Q_CLASSINFO("statusMessage", "data.why")
};

class TestPlainRequest : public ZQRequest {
    Q_OBJECT
};

namespace {
const QVariantMap envelope{{"status", QVariantMap{{"code", 0}, {"message", "ok"}}},
                           {"systemDate", 1457161440123LL},
                           {"data", QVariantMap{{"media", QVariantMap{{"title", "书"}}}}}};

QVariantMap with(const QString& key, const QVariant& value) {
    QVariantMap answer = envelope;
    // toMap gives a copy, so the changed data has to be put back. A key that exists is replaced
    // whole: a new "media" must bring its own title.
    QVariantMap data = answer["data"].toMap();
    data[key] = value;
    answer["data"] = data;
    return answer;
}

template <typename T = TestBookRequest>
Ref<T> read(const QVariantMap& answer, Error* error = nullptr) {
    return ZQModel::modelWithDictionary<T>(answer, error);
}
}

TEST(ZQModel, TakesEveryValueFromItsPlace) {
    const auto answer = read(envelope);
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->statusCode, 0);
    EXPECT_EQ(answer->statusMessage, "ok");
    EXPECT_EQ(answer->serverDate, 1457161440123u);
    EXPECT_EQ(answer->title, "书");
    EXPECT_FALSE(answer->translator);
}

TEST(ZQModel, ADerivedClassMayLookElsewhere) {
    EXPECT_EQ(read<TestRenamedRequest>(with("why", "because"))->statusMessage, "because");
    EXPECT_TRUE(read<TestRenamedRequest>(envelope)); // still optional
    // Without the envelope's paths the code is looked up at the top under its own name, and the
    // text "7" becomes a number.
    EXPECT_EQ(read<TestPlainRequest>({{"statusCode", "7"}})->statusCode, 7);
}

TEST(ZQModel, WritesWhatHasAValueAsJSON) {
    const auto book = read(with("authors", QVariantList{QVariantMap{{"name", "李白"}, {"poem", "月"}}}));
    book->shownTitle = "stands nowhere";
    // A null text is written as null and an empty one as "", as the title shows. Names in the
    // output are those of the fields, not the paths they were read from.
    book->statusMessage = QString();
    book->title = "";
    book->tags = {"诗"};
    EXPECT_EQ(
        book->toJSONString().toStdString(),
        R"({"authors":[{"age":0,"name":"李白","poem":"月"}],"price":0,)"
        R"("serverDate":1457161440123,"statusCode":0,"statusMessage":null,"tags":["诗"],"title":"","translator":null})");
}

TEST(ZQModel, BuildsTheModelsInside) {
    const QVariantMap poet{{"name", "李白"}, {"poem", "静夜思"}}, author{{"name", "鲁迅"}, {"age", "55"}};
    QVariantMap answer = with("authors", QVariantList{author, poet});
    // The first element has no poem and stays a TestAuthor; the second becomes a TestPoet in the
    // same list.
    const auto request = read(answer);
    ASSERT_TRUE(request);
    ASSERT_EQ(request->authors.size(), 2);
    EXPECT_EQ(request->authors[0]->age, 55);
    const auto* second = qobject_cast<TestPoet*>(request->authors[1].get());
    ASSERT_TRUE(second);
    EXPECT_EQ(second->poem, "静夜思");
    EXPECT_EQ(read(with("translator", author))->translator->name, "鲁迅");
    // An empty dictionary counts as no translator, not as one whose required name is missing.
    EXPECT_FALSE(read(with("translator", QVariantMap()))->translator);
}

TEST(ZQModel, ConvertsNumbersAndTexts) {
    const auto price = [](const QVariant& value) {
        return read(with("media", QVariantMap{{"title", 5}, {"price", value}}))->price;
    };
    EXPECT_EQ(price("12.50"), 12.5);
    // An empty text for a number gives 0 and does not fail the model.
    EXPECT_EQ(price(""), 0);
    EXPECT_EQ(price(3), 3);
    EXPECT_EQ(read(with("media", QVariantMap{{"title", 5}}))->title, "5");
    EXPECT_EQ(read(with("tags", QVariantList{"a", 1}))->tags, (QStringList{"a", "1"}));
}

TEST(ZQModel, SaysWhatIsMissing) {
    QVariantMap undated = envelope;
    undated.remove("systemDate");
    struct Case {
        QVariantMap answer;
        const char* reason;
    };
    // Lacks the required name. One such element fails the whole request.
    const QVariantMap nameless{{"age", 5}};
    const Case cases[] = {
        {undated, "systemDate"},
        {with("media", QVariantMap{{"title", QVariant::fromValue(nullptr)}}), "data.media.title"},
        {with("media", "text"), "data.media.title"},
        {with("authors", QVariantList{nameless}), "element 0"}, // or the list would look empty
    };
    for (const Case& each : cases) {
        Error error;
        EXPECT_FALSE(read(each.answer, &error));
        EXPECT_TRUE(error.reason.contains(each.reason)) << error.text().toStdString();
    }
}

#include "ZQModelTest.moc"
