/*
 * Checks Scheme, which states for a page's parameter whether it is required and of which type, the
 * type being given by name. The first test asks single schemes whether they accept a value. The
 * second runs Scheme::validObject, which compares the parameters stored by setParams with what the
 * page declares, writes those that fit into its properties and logs what is wrong.
 */
#include "app/ZQFramework/Route/Scheme.h"

#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "tests/app/support/Logged.h"

#include <QSizeF>

#include <gtest/gtest.h>

// Returns its schemes from a plain member, so that a test can declare them for each object. There
// is deliberately no property for the "channelID" declared below.
class SchemeTestPage : public Object, public Routable {
    Q_OBJECT
    FIELD(QString, saleOrProductID)
    FIELD(int, bookType)
    FIELD(QString, bookListId)
    FIELD(QVariant, delegate)
    FIELD(Ref<SchemeTestPage>, previous)
public:
    Schemes schemes() const override { return declared; }
    Schemes declared;
};
REGISTER_CLASS(SchemeTestPage)

namespace {
constexpr auto Required = Scheme::Required, Optional = Scheme::Optional;

struct Case {
    Scheme scheme;
    QVariant value;
    bool fits;
};
}

TEST(Scheme, ExpectsATypeByItsName) {
    const auto page = QVariant::fromValue(make<SchemeTestPage>());
    // Numbers and texts are not converted into each other: 5 is no NSString and "5" no NSInteger.
    // A type written as "id<...>" is not held against the value, so even 5 passes.
    const Case cases[] = {
        {{Required, "NSString"}, "x", true},
        {{Required, "NSString"}, 5, false},
        {{Required, "NSInteger"}, 5, true},
        {{Required, "BOOL"}, true, true},
        {{Required, "NSNumber"}, 1.5, true},
        {{Required, "NSInteger"}, "5", false},
        {{Required, "CGSize"}, QSizeF(1, 2), true},
        {{Required, "CGSize"}, 5, false},
        {{Required, "NSArray"}, QVariantList{1}, true},
        {{Required, "NSArray"}, "x", false},
        {{Required, "NSDictionary"}, QVariantMap{}, true},
        {{Required, "SchemeTestPage"}, page, true},
        {{Required, "SchemeTestPage"}, "x", false},
        {{Required, "id<AddressEdit>"}, 5, true},
    };
    for (const Case& each : cases)
        EXPECT_EQ(each.scheme.accepts(each.value), each.fits)
            << each.scheme.paramClass.toStdString() << " " << Log::textOf(each.value).toStdString();
}

TEST(Scheme, SetsAllThatFitsAndSaysWhatDoesNot) {
    expectError("miss saleOrProductID");
    expectError("expect NSString");
    expectError("not a NSDictionary");
    SchemeTestPage page;
    page.declared = {{"saleOrProductID", {Required, "NSString"}},
                     {"bookType", {Required, "NSInteger"}},
                     {"book-list-id", {Optional, "NSString"}},
                     {"channelID", {Optional, "NSString"}}};

    // A missing parameter does not stop the others from being set. "book-list-id" reaches the
    // property bookListId: the hyphens go and the letters after them become capitals. "other" is
    // not declared, so it merely stays among the parameters.
    setParams(page, {{"bookType", 2}, {"book-list-id", "7"}, {"other", 1}});
    EXPECT_FALSE(Scheme::validObject(page));
    EXPECT_TRUE(logged("miss saleOrProductID"));
    EXPECT_TRUE(logged("Usage:SchemeTestPage"));
    EXPECT_EQ(page.bookType, 2);
    EXPECT_EQ(page.bookListId, "7");
    EXPECT_EQ(params(page)["other"], 1);

    // A value of the wrong type fails the check just as a missing one does, and bookType is set to
    // 3 all the same. The absent optional parameters are no reason to complain.
    setParams(page, {{"saleOrProductID", 5}, {"bookType", 3}});
    EXPECT_FALSE(Scheme::validObject(page));
    EXPECT_TRUE(logged("saleOrProductID expect NSString"));
    EXPECT_EQ(page.bookType, 3);

    // A declared parameter without a property to take it does not make the page invalid.
    setParams(page, {{"saleOrProductID", "1"}, {"bookType", 2}, {"channelID", "no such property"}});
    EXPECT_TRUE(Scheme::validObject(page));

    setParams(page, nullptr);
    EXPECT_FALSE(Scheme::validObject(page));
    EXPECT_TRUE(logged("params for SchemeTestPage not a NSDictionary"));
    EXPECT_TRUE(Scheme::validObject(*make<Object>())); // declares nothing
}

#include "SchemeTest.moc"
