/*
 * Draws the outcome of a shake from whatever object or map it is given, reading the values by
 * name. Setting a model removes the old subviews and builds new ones, chosen by status and then by
 * prize type. The frames are computed from the size the view has at that moment, so its frame must
 * be set before the model.
 */
#include "app/Discover/Shake/ZQPersonShakeGiftView.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIImageView.h"

void ZQPersonShakeGiftView::setModel(const QVariant& model) {
    prize = model;
    // The loop walks a copy, because each removal changes the list of subviews.
    for (const auto& view : QList(subviews()))
        view->removeFromSuperview();
    if (!prize.isNull()) addViews();
}

QVariant ZQPersonShakeGiftView::field(const char* name) const { return valueAtPath(prize, name); }

void ZQPersonShakeGiftView::addViews() {
    enum { NothingWon, Won };
    // A value that is no number reads as 0, and so gets the consolation.
    const int status = field("lotteryStatus").toInt();
    if (status == NothingWon) addConsolation();
    if (status != Won) return;
    // The type is compared without regard to case. A won prize of another type leaves the view
    // empty.
    const QString type = field("prizeType").toString().toLower();
    if (type == "silverbell")
        addPrize("iPhone_shake_bellgiven", "恭喜摇到了", field("bellValue").toString() + "个铃铛");
    if (type == "onetime") addPrize("iPhone_shake_again", "恭喜摇到了", "再摇一次!");
    if (type == "ebook") addEbook();
}

void ZQPersonShakeGiftView::addPrize(const QString& image, const QString& first, const QString& second) {
    const auto picture = make<UIImageView>(UIImage::imageNamed(image));
    picture->setFrame({0, 0, height(), height()});
    addSubview(picture);
    addLines(first, second, 2);
}

void ZQPersonShakeGiftView::addEbook() {
    const auto cover = make<UIImageView>();
    cover->setFrame({0, 5, height(), height()});
    cover->setBackgroundColor(Qt::white);
    cover->setContentMode(ScaleAspectFit);
    cover->setImageWithURL(field("imgUrl").toString(), {});
    addSubview(cover);

    // The price comes in hundredths: 1250 is handed on as 12.5.
    const QString price = ZQ50Formater::yuanText(field("price").toDouble() / 100), note = "（电子书价格）";
    const auto [title, value] = addLines("恭喜摇到《" + field("title").toString() + "》", {}, 5);
    title->setNumberOfLines(2);
    NSAttributedString text(price + note);
    // The note starts where the price ends: after a price of 5 characters its 7 characters are the
    // range {5, 7}.
    text.addAttribute(NSForegroundColorAttributeName, QColor(170, 170, 170), {price.size(), note.size()});
    text.addAttribute(NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(12)),
                      {price.size(), note.size()});
    value->setAttributedText(text);
    value->setAdjustsFontSizeToFitWidth(true);
}

void ZQPersonShakeGiftView::addConsolation() {
    addLabel("再接再厉!", {0, 0, width(), 25}, Qt::red)->setTextAlignment(NSTextAlignment::Center);
    UILabel* remind = addLabel(field("remind").toString(), {0, 30, width(), height() - 30}, Qt::black);
    remind->setFont(UIFont::boldSystemFontOfSize(14));
    remind->setTextAlignment(NSTextAlignment::Center);
    remind->setNumberOfLines(0);
    remind->setAdjustsFontSizeToFitWidth(true);
}

std::pair<UILabel*, UILabel*> ZQPersonShakeGiftView::addLines(const QString& first, const QString& second,
                                                              double gap) {
    // The text stands right of a square picture. In a view of 240 by 80 it starts at 90 and is 150
    // wide; the first line is 48 high, and with a gap of 5 the second reaches from 53 to 77.
    const double left = height() + 10, room = width() - left;
    return {addLabel(first, {left, 0, room, 0.6 * height()}, Qt::black),
            addLabel(second, {left, 0.6 * height() + gap, room, 0.3 * height()}, Qt::red)};
}

UILabel* ZQPersonShakeGiftView::addLabel(const QString& text, const QRectF& frame, const QColor& color) {
    const auto label = make<UILabel>();
    label->setFrame(frame);
    label->setFont(UIFont::boldSystemFontOfSize(16));
    label->setTextColor(color);
    label->setText(text);
    addSubview(label);
    return label.get();
}

#include "moc_ZQPersonShakeGiftView.cpp"
