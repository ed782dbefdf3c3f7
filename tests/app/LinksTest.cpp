/*
 * Checks how a link from outside becomes an opened page. The fixture registers a layout that puts
 * a page of its own in the place of the book detail page, hands its navigation controller to the
 * shared route and reads back the parameters that arrive. The last test calls the query parser
 * directly.
 */
#include "app/Common/AppDelegate.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/LayoutFile.h"
#include "tests/core/LogCapture.h"
#include "tests/core/Wait.h"

#include <QDir>
#include <QTemporaryDir>

#include <gtest/gtest.h>

class LinksTestBookPage : public UIViewController, public Routable {
    Q_OBJECT
public:
    // Since the product is required, a link without it opens nothing and leaves a "miss" line in
    // the log.
    Schemes schemes() const override { return {{"saleOrProductID", {Scheme::Required, "NSString"}}}; }
};
REGISTER_CLASS(LinksTestBookPage)

namespace {
// Has a page of the test's own where the book detail page belongs.
class Links : public testing::Test {
protected:
    static void SetUpTestSuite() {
        // Static, so the folder outlives this function and the layout can still be found when the
        // tests run.
        static const QTemporaryDir layouts;
        QDir(layouts.path()).mkpath("BookStore");
        QFile file(layouts.filePath("BookStore/BookDetailController.xml"));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write("<LinksTestBookPage/>");
        file.close();
        LayoutFile::addFolder(layouts.path());
    }
    Links() { ZQRoute::route().setNavigationController(navigation.get()); }
    // The route is shared, while the controller goes away with the test, so it must not stay
    // registered.
    ~Links() override { ZQRoute::route().setNavigationController(nullptr); }

    // What the link opened the book page with; empty when it opened nothing.
    QVariantMap opened(const QString& link) {
        // Starts from a single page, so more than one means that the link has opened something. If
        // nothing comes, the cast below fails and the result is empty.
        navigation->setViewControllers({make<UIViewController>()}, false);
        if (!delegate->openURL(QUrl(link), {})) return {};
        waitUntil([&] { return navigation->viewControllers().size() > 1; }, 600);
        const auto* page = qobject_cast<LinksTestBookPage*>(navigation->topViewController());
        return page ? params(*page).map() : QVariantMap();
    }

    const Ref<UINavigationController> navigation = make<UINavigationController>();
    const Ref<AppDelegate> delegate = make<AppDelegate>();
};

QVariantMap book(const QString& product, const QString& media, int type) {
    return {{"saleOrProductID", product}, {"mediaID", media}, {"bookType", type}};
}
}

TEST_F(Links, OpenBooks) {
    EXPECT_EQ(opened("velmora://openPage?productID:123"), book("123", "123", 2));
    // Compare with the link above: a missing medium takes the product's number, and a missing type
    // becomes 2.
    EXPECT_EQ(opened("velmora://openPage?productID:1&mediaID:2&type:3"), book("1", "2", 3));
    EXPECT_EQ(opened("velmora://anything//product//:77"), book("77", "77", 2));
}

TEST_F(Links, OpenNothingWithoutAProduct) {
    LogCapture log;
    EXPECT_EQ(opened("velmora://openPage?mediaID:2"), QVariantMap());
    EXPECT_TRUE(log.has("miss saleOrProductID"));
    for (const char* link : {"velmora://openPage", "velmora://openPage?productID=1", "http://example.com/", ""})
        EXPECT_FALSE(delegate->openURL(QUrl(link), {})) << link;
}

TEST(LinkQuery, IsReadInPairs) {
    // A repeated key gathers its values in a list, in their order.
    EXPECT_EQ(AppDelegate::dictionaryFromQuery("a:1&a:2&a:3"),
              (QVariantMap{{"a", QVariantList{"1", "2", "3"}}}));
    // Of these pieces only the first survives. The others have no colon, two colons, a broken
    // escape or bytes that are not UTF-8.
    EXPECT_EQ(AppDelegate::dictionaryFromQuery("%E4%B9%A6:%E4%B9%A6&b=1&c:1:2&d:%zz&e:%FF&f"),
              (QVariantMap{{"书", "书"}}));
}

#include "LinksTest.moc"
