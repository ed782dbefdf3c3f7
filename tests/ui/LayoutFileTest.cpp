/*
 * Writes XML layout files into a temporary folder and checks the views, controllers and faults
 * that come out of them. The classes at the top are targets for the files: their fields receive
 * outlets, their slots receive actions, and they record what happened so that tests can compare
 * it. Files are reached in three ways: by name through UINib, as scenes of a UIStoryboard folder,
 * and by the class name of a controller that loads its view. Faults are read from a LayoutFile
 * directly.
 */
#include "platform/ui/layoutfiles/LayoutFile.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UIStoryboard.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "platform/ui/layoutfiles/PropertyTexts.h"

#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

// A view that makes its cells from the file that it stands in.
class LayoutList : public UIView {
    Q_OBJECT
    Q_CLASSINFO("prototypes", "yes")
public:
    // Receives a maker for each child element instead of the finished child, keyed by the child's
    // reuseIdentifier. An identifier that comes twice replaces the earlier maker.
    void registerPrototype(const QString& identifier, const std::function<Ref<UIView>()>& maker) override {
        makers[identifier] = maker;
    }
    QHash<QString, std::function<Ref<UIView>()>> makers;
};

// Its reuseIdentifier is what the list gets as the key of the prototype. The nameLabel outlet
// belongs to each cell made, not to the controller around it.
class LayoutCell : public UIView {
    Q_OBJECT
    FIELD(QString, reuseIdentifier)
    FIELD(Ref<UILabel>, nameLabel)
};

// Covers the kinds of outlet: a counted reference, a plain pointer, a list that collects elements
// of the same outlet name in file order, and a constraint named with # in a size attribute.
class LayoutPanel : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
    FIELD(UIButton*, actionButton)
    FIELD(QList<Ref<UIButton>>, choices)
    FIELD(Ref<NSLayoutConstraint>, buttonHeight)
public:
    // Keeps the text as it was at this moment, which shows whether outlets and attributes were set
    // before the call. Without the outlet it notes none.
    void awakeFromNib() override { textAtWaking = textLabel ? textLabel->text() : "none"; }
    QString textAtWaking;
    int bought = 0;
public slots:
    void buy() { bought++; }
    // Takes the sender, and its tag times 100 keeps the calls apart in the sum: tag 1 adds 100,
    // tag 2 adds 200, buy just 1.
    void choose(UIButton* button) { bought += button->tag() * 100; }
};

// Both slots append to one string, so it shows which actions arrived and in what order.
class LayoutPageController : public UIViewController {
    Q_OBJECT
    FIELD(Ref<UIView>, header)
    FIELD(Ref<LayoutList>, list)
public:
    QString saved;
public slots:
    void save(UIBarButtonItem* item) { saved += item->title(); }
    void open() { saved += "open"; }
};

// Elements in the XML name their class as text, and registration is what lets that text lead to a
// class.
REGISTER_CLASS(LayoutList)
REGISTER_CLASS(LayoutCell)
REGISTER_CLASS(LayoutPanel)
REGISTER_CLASS(LayoutPageController)

namespace {
class LayoutFileTest : public testing::Test {
protected:
    // One folder serves all tests of the process and is deleted at its end. Files of earlier tests
    // remain, so a test has to write each file it relies on.
    static const QTemporaryDir& folder() {
        static const QTemporaryDir folder;
        return folder;
    }
    // Each test writes its files anew.
    static void write(const QString& name, const QByteArray& text) {
        // The name may contain a folder: Shop/Detail creates Shop first, while a name without a
        // slash needs only the folder itself.
        QDir(folder().path()).mkpath(name.contains('/') ? name.section('/', 0, -2) : ".");
        QFile file(folder().filePath(name + ".xml"));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(text);
        // Closing flushes the text to disk before the folder is announced to the loader.
        file.close();
        LayoutFile::addFolder(folder().path());
    }
    // Reuses one file name, so each call replaces the text of the call before, and messages start
    // with Faulty.xml.
    static QStringList faultsOf(const QByteArray& text) {
        write("Faulty", text);
        return LayoutFile("Faulty", folder().filePath("Faulty.xml")).faults();
    }
};
}

TEST_F(LayoutFileTest, ViewIsMadeConnectedAndLaidOut) {
    // In this raw string \n is a backslash and a letter; the loader turns it into a line break, as
    // the text at waking shows. Elements can be referred to by id or by outlet name, as picture
    // and textLabel are.
    write("LayoutPanel", R"(
        <LayoutPanel backgroundColor="#F5F5F5" width="375" height="600">
            <UIImageView id="picture" image="field_clear" contentMode="center" centerX="0" top="120" width="80" height="80"/>
            <UILabel outlet="textLabel" font="15" textColor="secondary" textAlignment="center" numberOfLines="0"
                     text="没有内容\n请刷新" left="20" right="-20" top="picture.bottom + 16"/>
            <UIButton outlet="actionButton" title="刷新" action="buy" centerX="0" top="textLabel.bottom + 24"
                      width=">= 120" height="40 #buttonHeight"/>
            <UIButton outlet="choices" tag="1" action="choose" left="0" bottom="0" width="super * 0.5 - 10; <= 300" height="width * 0.25"/>
            <UIButton outlet="choices" tag="2" action="touchDown:choose" right="0" centerY="choices" width="60" height="30"/>
        </LayoutPanel>)");
    const auto panel = UINib::view<LayoutPanel>("LayoutPanel");
    ASSERT_TRUE(panel);
    EXPECT_EQ(panel->textAtWaking, "没有内容\n请刷新");
    panel->layoutIfNeeded();
    EXPECT_EQ(panel->textLabel->x(), 20);
    // The picture ends at 120 + 80 = 200, and the label starts 16 below it.
    EXPECT_EQ(panel->textLabel->y(), 216);
    // The width of at least 120 settles at 120, and centred in 375 that leaves 127.5 on the left.
    EXPECT_EQ(panel->actionButton->frame(), QRectF(127.5, panel->textLabel->bottom() + 24, 120, 40));
    ASSERT_EQ(panel->choices.size(), 2);
    // Half of 375 less 10 is 177.5, below the limit of 300. A quarter of it is 44.375, which
    // becomes 44.5 at two pixels per point.
    EXPECT_EQ(panel->choices[0]->size(), QSizeF(177.5, 44.5)); // on whole pixels
    EXPECT_EQ(panel->choices[0]->bottom(), 600);

    // The outlet is the live constraint, so changing its constant and laying out again is enough
    // to move the button's height.
    panel->buttonHeight->setConstant(60);
    panel->layoutIfNeeded();
    EXPECT_EQ(panel->actionButton->height(), 60);

    // An action without an event answers to TouchUpInside, while the prefix touchDown: chooses
    // another. The sum is 1 + 100 + 200 = 301.
    panel->actionButton->sendActions(UIControl::TouchUpInside);
    panel->choices[0]->sendActions(UIControl::TouchUpInside);
    panel->choices[1]->sendActions(UIControl::TouchDown);
    EXPECT_EQ(panel->bought, 301);
}

TEST_F(LayoutFileTest, TextsBecomeWhatTheirPropertyHolds) {
    // The type of the property decides how the text is read. A text that doesn't fit gives no
    // value, for which the word nothing stands in here.
    const auto valueOf = [](const QMetaObject& type, const char* property, const QString& text) {
        return valueFromText(type.property(type.indexOfProperty(property)), text)
            .value_or(QVariant("nothing"));
    };
    const QMetaObject &view = UIView::staticMetaObject, &label = UILabel::staticMetaObject,
                      &table = UITableView::staticMetaObject;
    EXPECT_EQ(valueOf(label, "font", "bold 15").value<UIFont>(), UIFont::boldSystemFontOfSize(15));
    EXPECT_EQ(valueOf(label, "textAlignment", "center").value<NSTextAlignment>(), NSTextAlignment::Center);
    EXPECT_EQ(valueOf(label, "lineBreakMode", "truncatingMiddle").value<NSLineBreakMode>(),
              NSLineBreakMode::TruncatingMiddle);
    EXPECT_EQ(valueOf(label, "textColor", "accent"), Look::accent());
    EXPECT_EQ(valueOf(label, "numberOfLines", "3"), 3);
    EXPECT_EQ(valueOf(view, "frame", "1, 2, 30.5, 40"), QRectF(1, 2, 30.5, 40));
    EXPECT_EQ(valueOf(view, "alpha", "0.5"), 0.5);
    EXPECT_EQ(valueOf(view, "hidden", "yes"), true);
    EXPECT_EQ(valueOf(view, "autoresizingMask", "width|topMargin").toInt(),
              UIView::FlexibleWidth | UIView::FlexibleTopMargin);
    EXPECT_EQ(valueOf(table, "separatorStyle", "none").toInt(), UITableView::SeparatorNone);
    // The text goes top, left, bottom, right, but the constructor takes left, top, right, bottom:
    // 0,15,0,10 becomes (15, 0, 10, 0).
    EXPECT_EQ(valueOf(table, "separatorInset", "0,15,0,10").value<UIEdgeInsets>(),
              UIEdgeInsets(15, 0, 10, 0));
    // Each text has to be refused as a whole. Three numbers, for example, must not become a frame
    // with a missing height.
    for (const auto& [name, text] : {std::pair{"hidden", "maybe"},
                                     {"frame", "1,2,3"},
                                     {"alpha", "thin"},
                                     {"backgroundColor", "reddish"},
                                     {"contentMode", "stretch"}})
        EXPECT_EQ(valueOf(view, name, text), "nothing") << name;
}

TEST_F(LayoutFileTest, TopLevelObjectsGoByPositionAndTheirOutletsToTheOwner) {
    write("LayoutParts", R"(
        <layout owner="LayoutPanel">
            <UIView tag="1"/>
            <UIView tag="2" backgroundColor="accent"><UILabel outlet="textLabel" text="owned" edges="4"/></UIView>
        </layout>)");
    const auto owner = make<LayoutPanel>();
    // Positions count from 0, so 1 is the view with tag 2. Its label goes to the owner passed in,
    // though it sits inside the returned view.
    const auto second = UINib::view("LayoutParts", owner.get(), 1);
    EXPECT_EQ(second->tag(), 2);
    EXPECT_EQ(owner->textLabel->superview(), second.get());
    second->setFrame({0, 0, 100, 50});
    second->layoutIfNeeded();
    // An inset of 4 on each side leaves 100 - 8 = 92 by 50 - 8 = 42.
    EXPECT_EQ(owner->textLabel->frame(), QRectF(4, 4, 92, 42));
    // Two objects stand in the file, so position 2 is past the end and gives null.
    EXPECT_EQ(UINib::view("LayoutParts", nullptr, 2), nullptr);
}

TEST_F(LayoutFileTest, SceneMakesAControllerWhoseViewComesLater) {
    write("Shop/Detail", R"(
        <LayoutPageController title="图书详情" edgesForExtendedLayout="bottomEdge" view.backgroundColor="white">
            <UIBarButtonItem in="navigationItem.rightBarButtonItems" title="收藏" action="save"/>
            <UIBarButtonItem in="navigationItem.rightBarButtonItems" title="分享" action="save"/>
            <UIView outlet="header" left="0" right="0" top="0" height="80">
                <UITapGestureRecognizer action="open"/>
            </UIView>
            <LayoutList outlet="list" left="0" right="0" top="header.bottom" bottom="0">
                <LayoutCell reuseIdentifier="book" height="60">
                    <UILabel outlet="nameLabel" text="书名" left="15" centerY="0"/>
                    <UIButton action="open" right="0" centerY="nameLabel"/>
                </LayoutCell>
            </LayoutList>
        </LayoutPageController>)");
    write("Shop/Start", R"(
        <UINavigationController initial="yes" navigationBar.translucent="no">
            <LayoutPageController title="书城"/>
        </UINavigationController>)");
    // The storyboard is the folder and each file in it a scene, called by its file name.
    const UIStoryboard shop("Shop");
    const auto made = shop.instantiateViewController("Detail");
    const auto page = Ref(qobject_cast<LayoutPageController*>(made.get()));
    ASSERT_TRUE(page);
    // Attributes of the controller and its bar items are set at once, but the view is not made
    // yet, even though the file sets a colour on it.
    EXPECT_FALSE(page->isViewLoaded());
    EXPECT_EQ(page->navigationItem()->title(), "图书详情");
    ASSERT_EQ(page->navigationItem()->rightBarButtonItems().size(), 2);
    // Items keep the order of the file, so index 1 is the second one; it passes itself to save,
    // which appends its title.
    page->navigationItem()->rightBarButtonItems()[1]->send();
    EXPECT_EQ(page->saved, "分享");
    EXPECT_EQ(page->edgesForExtendedLayout(), UIViewController::BottomEdge);

    EXPECT_EQ(page->view()->backgroundColor(), QColor(Qt::white));
    page->view()->layoutIfNeeded();
    // The view is 375 × 667, and the header takes the top 80, which leaves 587.
    EXPECT_EQ(page->list->frame(), QRectF(0, 80, 375, 587));
    ASSERT_TRUE(page->list->makers.contains("book"));
    EXPECT_TRUE(page->list->subviews().isEmpty());
    // Each call of the maker builds a new cell. Both references are held because the pointer taken
    // next doesn't keep its cell alive.
    const auto first = page->list->makers["book"](), second = page->list->makers["book"]();
    auto* cell = qobject_cast<LayoutCell*>(first.get());
    EXPECT_EQ(cell->height(), 60);
    EXPECT_EQ(cell->nameLabel->superview(), cell);
    EXPECT_NE(first, second);
    // The button is the second child after the label. LayoutCell has no slot open, so its action
    // reaches the controller, even for a cell made long after the page.
    static_cast<UIButton*>(cell->subviews()[1].get())->sendActions(UIControl::TouchUpInside);
    EXPECT_EQ(page->saved, "分享open");

    const auto start = shop.instantiateInitialViewController();
    auto* navigation = qobject_cast<UINavigationController*>(start.get());
    ASSERT_TRUE(navigation);
    EXPECT_EQ(navigation->topViewController()->title(), "书城");
    EXPECT_FALSE(navigation->navigationBar()->isTranslucent());
    EXPECT_EQ(UIStoryboard("Nowhere").instantiateInitialViewController(), nullptr);
}

TEST_F(LayoutFileTest, ControllerFindsTheFileOfItsClass) {
    write("LayoutPageController", R"(
        <LayoutPageController title="书架">
            <UIView in="view" outlet="header" backgroundColor="accent"/>
        </LayoutPageController>)");
    // No file is named here; the controller looks for one called like its class. The element in
    // the view slot becomes the controller's view itself, so header and view are the same object.
    const auto page = make<LayoutPageController>();
    page->loadViewIfNeeded();
    EXPECT_EQ(page->header, page->view());
    EXPECT_EQ(page->title(), "书架");
}

TEST_F(LayoutFileTest, FaultsNameTheirLine) {
    const QStringList faults = faultsOf(R"(<LayoutPanel>
<UILable text="a"/>
<UILabel colour="red" left="0" top="0"/>
<UILabel textColor="reddish" left="0" top="0"/>
<UIImageView image="no_such_image" left="0" top="0"/>
<UILabel outlet="nobody" left="0" top="0"/>
<UILabel left="nothing.right" top="0"/>
<UILabel left="3 points" right="0" top="0"/>
<UIButton action="sell" left="0" top="0"/>
<UILabel numberOfLines="many" left="0" top="0"/>
<UILabel left="0"/>
<UIBarButtonItem title="a"/>
<UIButton outlet="textLabel" left="0" top="0"/>
</LayoutPanel>)");
    const char* const expected[] = {"no class UILable", "no property colour", "reddish",
                                    "no_such_image",    "outlet nobody",      "no element nothing",
                                    "3 points",         "a slot sell",        "many",
                                    "top to bottom",    "has no place in",    "outlet textLabel"};
    // Must stop the test on a mismatch, as the loop below indexes the faults by the number of
    // expected texts.
    ASSERT_EQ(faults.size(), std::size(expected)) << faults.join('\n').toStdString();
    QStringList sorted = faults;
    // Faults need not come in file order. The part between the first two colons is the line,
    // compared as a number so that 10 follows 9.
    std::sort(sorted.begin(), sorted.end(), [](const QString& a, const QString& b) {
        return a.section(':', 1, 1).toInt() < b.section(':', 1, 1).toInt();
    });
    for (size_t i = 0; i < std::size(expected); i++) {
        EXPECT_TRUE(sorted[i].startsWith(QString("Faulty.xml:%1:").arg(i + 2))) << sorted[i].toStdString();
        EXPECT_TRUE(sorted[i].contains(expected[i])) << sorted[i].toStdString();
    }
    EXPECT_EQ(faultsOf("<UIView><UILabel></UIView>").size(), 3); // also the label has no place
}

#include "LayoutFileTest.moc"
