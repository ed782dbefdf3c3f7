/*
 * Builds two screens of sample controls and texts as view trees of 375 by 667 points. A
 * GalleryPage starts with a title bar and stacks cards beneath it; the functions then fill each
 * card at fixed places. Small controls go through place(), which sizes them to their content,
 * while wide ones get their frames outright. What is returned is the page's view, which holds the
 * cards and controls as its subviews, so the GalleryPage itself may go when the function ends.
 */
#include "tests/ui/Gallery.h"

#include "platform/ui/Look.h"
#include "platform/ui/NSTextAttachment.h"
#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIDatePicker.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UIPageControl.h"
#include "platform/ui/UISegmentedControl.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UISwitch.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIToolbar.h"

namespace {
constexpr double screenWidth = 375;

// Cards below each other, each with a small heading above it.
class GalleryPage {
public:
    // The bar is 64 high. Its top 20 points stay free, as for a status bar, and the title is
    // centred in the 44 below.
    explicit GalleryPage(const QString& title) : view(make<UIView>(QRectF(0, 0, screenWidth, 667))) {
        view->setBackgroundColor(Look::background());
        auto bar = make<UIView>(QRectF(0, 0, screenWidth, 64));
        bar->setBackgroundColor(Look::surface());
        auto name = make<UILabel>(QRectF(0, 20, screenWidth, 44));
        name->setText(title);
        name->setFont(UIFont::boldSystemFontOfSize(Look::titleSize));
        name->setTextAlignment(NSTextAlignment::Center);
        bar->addSubview(name);
        view->addSubview(bar);
    }

    // Adds the next card below the last and moves y on, so the calls must come in the order seen
    // on the screen. The first one, 108 high, has its heading at 76, lies at 98 and leaves y at
    // 206. The pointer is borrowed: the page's view holds the card.
    UIView* card(const QString& heading, double height) {
        auto label = make<UILabel>(QRectF(Look::margin, y + 12, 300, 16));
        label->setText(heading);
        label->setFont(UIFont::systemFontOfSize(Look::detailSize));
        label->setTextColor(Look::tertiary());
        view->addSubview(label);
        auto card = make<UIView>(QRectF(0, y + 34, screenWidth, height));
        card->setBackgroundColor(Look::surface());
        view->addSubview(card);
        y += 34 + height;
        return card.get();
    }

    Ref<UIView> view;

private:
    // The lower edge of what has been laid out so far, at first that of the title bar.
    double y = 64;
};

template <typename T>
T* place(UIView* card, const Ref<T>& view, double x, double centerY) {
    view->sizeToFit();
    view->setOrigin({x, centerY - view->height() / 2});
    card->addSubview(view);
    return view.get();
}

// A filled button in the normal state; callers add what other states need. An invalid back leaves
// out the background, which is how the outlined one comes about.
Ref<UIButton> button(const QString& title, const QColor& back, const QColor& front) {
    auto button = make<UIButton>();
    button->setTitle(title);
    button->setFont(UIFont::systemFontOfSize(Look::bodySize));
    button->setTitleColor(front);
    if (back.isValid()) button->setBackgroundColor(back, UIControl::Normal);
    button->setContentEdgeInsets(makeInsets(9, 18, 9, 18));
    button->setCornerRadius(Look::cornerRadius);
    return button;
}
}

// With their headings the four cards take 142, 134, 126 and 194 points below the bar, so the last
// one ends at 660. A taller card moves all those after it.
Ref<UIView> controlsGallery() {
    GalleryPage page("控件");

    UIView* buttons = page.card("按钮", 108);
    place(buttons, button("立即购买", Look::accent(), Qt::white), 15, 30);
    // The empty braces make an invalid QColor, so button() sets no background and the border alone
    // gives the shape.
    auto outlined = button("加入购物车", {}, Look::accent());
    outlined->setBorderWidth(1);
    outlined->setBorderColor(Look::accent());
    place(buttons, outlined, 124, 30);
    auto disabled = button("已售完", Look::accent(), Qt::white);
    // Colours are kept for each state. These two come into use when setEnabled(false) puts the
    // button into the disabled one.
    disabled->setBackgroundColor(Look::fill(), UIControl::Disabled);
    disabled->setTitleColor(Look::tertiary(), UIControl::Disabled);
    disabled->setEnabled(false);
    place(buttons, disabled, 248, 30);
    auto system = UIButton::buttonWithType(UIButton::System);
    system->setTitle("查看全部");
    place(buttons, system, 15, 78);
    auto icon = UIButton::buttonWithType(UIButton::System);
    icon->setImage(UIImage::imageNamed("navigation_back"));
    icon->setTitle("返回");
    place(buttons, icon, 100, 78);
    auto pressed = button("按下", Look::accent(), Qt::white);
    // No finger is down while the picture is taken, so the pressed look is set by hand.
    pressed->setHighlighted(true);
    place(buttons, pressed, 248, 78);

    UIView* choices = page.card("开关与选项", 100);
    auto on = make<UISwitch>();
    on->setOn(true);
    place(choices, on, 15, 27);
    place(choices, make<UISwitch>(), 80, 27);
    // Switched on but disabled, despite its name. The row thus shows on, off and disabled side by
    // side.
    auto off = make<UISwitch>();
    off->setOn(true);
    off->setEnabled(false);
    place(choices, off, 145, 27);
    auto waiting = make<UIActivityIndicatorView>(UIActivityIndicatorView::Gray);
    waiting->startAnimating();
    place(choices, waiting, 230, 27);
    auto pages = make<UIPageControl>();
    pages->setNumberOfPages(5);
    pages->setCurrentPage(1);
    pages->setPageIndicatorTintColor(Look::fill());
    pages->setCurrentPageIndicatorTintColor(Look::accent());
    place(choices, pages, 280, 27);
    auto segments = make<UISegmentedControl>(QStringList{"推荐", "畅销", "新书"});
    segments->setSelectedSegmentIndex(0);
    // Added without place(), whose sizeToFit() would replace the full width of 345 by the natural
    // one.
    choices->addSubview(segments);
    segments->setFrame({15, 58, screenWidth - 30, 29});

    UIView* sliders = page.card("滑块", 92);
    auto slider = make<UISlider>(QRectF(15, 8, screenWidth - 30, 34));
    slider->setValue(0.4);
    sliders->addSubview(slider);
    // The second slider differs from the plain one in its track colour and in the picture at its
    // lower end.
    auto replaced = make<UISlider>(QRectF(15, 50, screenWidth - 30, 34));
    replaced->setMinimumTrackTintColor(Look::positive());
    replaced->setMinimumValueImage(UIImage::imageNamed("field_clear"));
    replaced->setValue(0.7);
    sliders->addSubview(replaced);

    UIView* wheels = page.card("日期", 160);
    // The picker is 216 high in a card of 160. Starting at -28 it hangs over by 28 at top and
    // bottom, and clipping cuts both off evenly, so the middle row stays in the middle.
    wheels->setClipsToBounds(true);
    auto picker = make<UIDatePicker>(QRectF(0, -28, screenWidth, 216));
    picker->setDatePickerMode(UIDatePicker::Date);
    // A fixed day keeps the picture the same whenever it is drawn.
    picker->setDate(QDateTime({2017, 3, 3}, {}));
    wheels->addSubview(picker);

    // Starts at 623 and is added last, so it lies over the end of the date card.
    auto bar = make<UIToolbar>(QRectF(0, 667 - 44, screenWidth, 44));
    // The flexible space takes up the free width and pushes the two buttons to the edges.
    bar->setItems({make<UIBarButtonItem>("取消"), UIBarButtonItem::flexibleSpace(),
                   make<UIBarButtonItem>("确定", UIBarButtonItem::Done)});
    page.view->addSubview(bar);
    return page.view;
}

// Two cards of 270 and 250, each with 34 for its heading, end at 652 and so fit on the screen.
Ref<UIView> textGallery() {
    GalleryPage page("文字");

    UIView* labels = page.card("标签", 270);
    // Long enough to overrun its labels, with Chinese and Latin letters, so that wrapping and
    // cutting show for both.
    const QString story = "从前有一座山，山里有一座庙，庙里有一个老和尚在给小和尚讲故事。他讲的是什么故事呢？"
                          "A story without an end.";
    // Adds a label across the card and returns it, so that a caller can change what sets it apart
    // from the plain one.
    const auto label = [&](double y, double height, const QString& text, const UIFont& font) {
        auto label = make<UILabel>(QRectF(15, y, screenWidth - 30, height));
        label->setFont(font);
        label->setText(text);
        labels->addSubview(label);
        return label;
    };
    label(12, 22, "标题 Title 18", UIFont::boldSystemFontOfSize(Look::titleSize));
    label(40, 20, "正文 Body 15，" + story, UIFont::systemFontOfSize(Look::bodySize));
    auto lines = label(66, 64, story, UIFont::systemFontOfSize(Look::detailSize));
    lines->setNumberOfLines(3);
    lines->setLineSpacing(5);
    lines->setTextColor(Look::secondary());
    // Two lines of 200 points cannot hold the story, so this one shows how the end is cut.
    auto cut = label(136, 40, story, UIFont::systemFontOfSize(Look::detailSize));
    cut->setNumberOfLines(2);
    cut->setWidth(200);
    auto centred = label(182, 18, "居中 Centre", UIFont::systemFontOfSize(Look::bodySize));
    centred->setTextAlignment(NSTextAlignment::Center);
    // Shares its frame with the centred label. Both texts are short enough to stand on one line
    // without meeting.
    auto right = label(182, 18, "靠右", UIFont::systemFontOfSize(Look::bodySize));
    right->setTextAlignment(NSTextAlignment::Right);

    // The ranges below are start and length within this text: the price at 0 to 6, the old price
    // at 9 to 15 and the discount at 18 and 19, with two spaces between them. A change to the text
    // has to move them too.
    NSAttributedString price("¥ 12.80  ¥ 25.00  六折");
    price.addAttributes({{NSFontAttributeName, QVariant::fromValue(UIFont::boldSystemFontOfSize(20))},
                         {NSForegroundColorAttributeName, Look::accent()}},
                        {0, 7});
    price.addAttributes(
        {{NSStrikethroughStyleAttributeName, 1}, {NSForegroundColorAttributeName, Look::tertiary()}}, {9, 7});
    price.addAttributes({{NSBackgroundColorAttributeName, Look::accent()},
                         {NSForegroundColorAttributeName, QColor(Qt::white)}},
                        {18, 2});
    label(210, 26, "", UIFont::systemFontOfSize(Look::bodySize))->setAttributedText(price);

    // The picture takes up a character of its own at the front, and -3 sets it a little below the
    // baseline to sit level with the text.
    NSAttributedString comment =
        attributedStringWithAttachment({UIImage::imageNamed("field_clear"), {0, -3, 16, 16}});
    comment.append(NSAttributedString(" 书友“山中人”评论了《红楼梦》，共 32 条回复"));
    auto linked = label(238, 24, "", UIFont::systemFontOfSize(Look::bodySize));
    linked->setNumberOfLines(0);
    linked->setAttributedText(comment);
    // The start is looked up in the finished string, as picture and text before it shift the
    // title. The title has 5 characters with its two brackets.
    linked->addLink("book", {comment.string().indexOf("《"), 5});

    UIView* fields = page.card("输入", 250);
    const auto field = [&](double y, const QString& text, const QString& placeholder) {
        auto field = make<UITextField>(QRectF(15, y, screenWidth - 30, 34));
        field->setBorderStyle(UITextField::RoundedRect);
        field->setPlaceholder(placeholder);
        field->setText(text);
        fields->addSubview(field);
        return field;
    };
    field(12, "", "请输入手机号");
    // Always, because the button would otherwise depend on the field being edited, and nobody
    // edits here.
    field(54, "velmora@example.com", "")->setClearButtonMode(UITextField::Always);
    field(96, "password", "")->setSecureTextEntry(true);
    auto search = field(138, "", "搜索书名、作者");
    search->setBorderStyle(UITextField::NoBorder);
    search->setBackgroundColor(Look::background());
    // Half the height of 34, which makes the ends fully round.
    search->setCornerRadius(17);
    // An empty view that just takes up 14 points, to keep the text clear of the round end.
    auto glass = make<UIView>(QRectF(0, 0, 14, 34));
    search->setLeftView(glass);
    search->setLeftViewMode(UITextField::Always);
    auto area = make<UITextView>(QRectF(15, 182, screenWidth - 30, 54));
    area->setBackgroundColor(Look::background());
    area->setCornerRadius(Look::cornerRadius);
    area->setText(story);
    fields->addSubview(area);
    return page.view;
}
