/*
 * Checks how placeholders in braces are filled from a model and where the results go: into a
 * label's text, a button's title, an image, a switch or a property given by name. A view's
 * template comes from its own text or from setContent, and updateWithModel fills it, again for
 * each new model. The last test follows an image address to the request that it causes.
 */
#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UISwitch.h"
#include "standin/StandIn.h"
#include "tests/app/support/AppTest.h"

using BoundCovers = AppTest;

namespace {
const QVariantMap book{{"title", "红楼梦"}, {"price", 12.0}, {"count", 15},
                       {"sum", 597630.72},  {"free", true},  {"author", QVariantMap{{"name", "曹雪芹"}}},
                       {"no", QVariant()}};

// Uses the text as the label's template and returns what the label reads once the book has been
// filled in.
QString shown(const QString& text) {
    const auto label = make<UILabel>();
    label->setText(text);
    updateWithModel(label.get(), book);
    return label->text();
}
}

TEST(Binding, FillsTheTextThatALabelWasDrawnWith) {
    // Doubles get two decimals unless a number follows the comma; whole numbers ignore it, so
    // {count,2} stays 15. A null value leaves nothing. Spaces before a name are skipped, but
    // "{title }" finds no value. Braces without a name stay as text, and a missing closing brace
    // is forgiven. A semicolon separates two bindings that both set the text, so the last one,
    // 12.0, remains.
    const std::pair<const char*, const char*> cases[] = {
        {"{title} 已加入", "红楼梦 已加入"},
        {"{author.name}：{title}", "曹雪芹：红楼梦"},
        {"{price}/{price,1}/{price,0}/{count}/{count,2}", "12.00/12.0/12.00/15/15"},
        {"￥{sum}", "￥597630.72"},
        {"{free}", "1"},
        {"{no} 本", " 本"},
        {"{ title}，{title }，{ price , 1 }", "红楼梦，，12.0"},
        {"{}没有{ }", "{}没有{ }"},
        {"没有", "没有"},
        {"{title", "红楼梦"},
        {"a=b={count}", "a=b=15"},
        {"{count};{price,1}", "12.0"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(shown(text), expected) << text;
}

TEST(Binding, SetsPropertiesByName) {
    const auto label = make<UILabel>();
    // Parts with a name before the equals sign set that property, the one without sets the text,
    // and the empty part between two semicolons is skipped.
    label->setText("hidden={free};{title};;tag={count}");
    updateWithModel(label.get(), book);
    EXPECT_TRUE(label->isHidden());
    EXPECT_EQ(label->text(), "红楼梦");
    EXPECT_EQ(label->tag(), 15);
    // The label now reads as its filled text, so the second update works only because the template
    // was kept. The model may be an object that wraps a dictionary as well as a plain map.
    updateWithModel(label.get(), NSDictionaryObject::objectWithNSDictionary(
                                     {{"free", false}, {"title", "西游记"}, {"count", 1}}));
    EXPECT_FALSE(label->isHidden());
    EXPECT_EQ(label->text(), "西游记");

    const auto view = make<UIView>();
    // The opposite of hidden: a count of 15 shows the view and 0 hides it.
    setContent(view.get(), "visible={count}");
    updateWithModel(view.get(), book);
    EXPECT_TRUE(visible(view.get()));
    updateWithModel(view.get(), QVariantMap{{"count", 0}});
    EXPECT_TRUE(view->isHidden());
}

TEST(Binding, KeepsTheLooksOfAttributedText) {
    const auto label = make<UILabel>();
    NSAttributedString text("¥{price,1} ;");
    // Colours only the opening brace. The filled value takes its look from there, so "12.0" is red
    // from 1 to 4 while the space at 5 is not.
    text.addAttribute(NSForegroundColorAttributeName, QColor(Qt::red), {1, 1});
    label->setAttributedText(text);
    // In this mode the semicolon is plain text and does not separate bindings; it is still there
    // in the result.
    setContentAsAttributedString(label.get(), true);
    updateWithModel(label.get(), book);
    EXPECT_EQ(label->text(), "¥12.0 ;");
    EXPECT_EQ(label->attributedText().attribute(NSForegroundColorAttributeName, 4),
              QVariant(QColor(Qt::red)));
    EXPECT_FALSE(label->attributedText().attribute(NSForegroundColorAttributeName, 5).isValid());
}

TEST(Binding, FillsButtonsImagesAndSwitches) {
    const auto button = make<UIButton>();
    button->setTitle("买{title}");
    updateWithModel(button.get(), book);
    EXPECT_EQ(button->title(), "买红楼梦");

    const auto onOff = make<UISwitch>();
    setContent(onOff.get(), "{value}");
    // Texts such as "yes" count as on, and so do numbers other than 0; a missing value turns the
    // switch off.
    const std::pair<QVariant, bool> cases[] = {
        {"1", true}, {"yes", true}, {"0", false}, {2, true}, {{}, false}};
    for (const auto& [value, isOn] : cases) {
        updateWithModel(onOff.get(), QVariantMap{{"value", value}});
        EXPECT_EQ(onOff->isOn(), isOn);
    }

    const auto picture = make<UIImageView>(UIImage::imageNamed("avatar_placeholder"));
    // The image that the view was made with serves as its fallback: a model without a picture
    // brings it back.
    const UIImage first = picture->image();
    setContent(picture.get(), "{picture}");
    updateWithModel(picture.get(), QVariantMap{{"picture", "choice_ios7select"}});
    EXPECT_EQ(picture->image(), UIImage::imageNamed("choice_ios7select"));
    updateWithModel(picture.get(), QVariantMap());
    EXPECT_EQ(picture->image(), first);
}

TEST_F(BoundCovers, LoadInTheSizeThatTheirViewGets) {
    const auto cover = make<UIImageView>();
    setContent(cover.get(), "{cover}");
    updateWithModel(cover.get(), QVariantMap{{"cover", seller.address("/covers/1_ii_c.jpg?pbookcover=0")}});
    // Lets a request that is sent too early reach the server. The cover has no size yet, and the
    // single path expected below shows that nothing was loaded at this point.
    settle();
    put(cover, {0, 0, 105, 150});
    settle();
    QStringList paths;
    for (const ServerRequest& request : seller.requests())
        paths << request.path;
    // The one request comes after the view has its size of 105 by 150, and its path has "aa" where
    // the address had "ii".
    EXPECT_EQ(paths, QStringList{"/covers/1_aa_c.jpg"});
}
