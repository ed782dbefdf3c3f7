/*
 * Lets the user pick tags from a recommended cloud or add their own to a second one. Both clouds
 * feed selectedTags, which holds the buttons themselves and decides the limit, the next button and
 * the text passed on. Each change of the selection or the typed text is written to the draft. When
 * the page is built the draft's own tags return at once, while its recommended ones wait in
 * tagsToChoose until the list has been fetched.
 */
#include "app/BookBar/Create/BarTagController.h"

#include "app/BookBar/Create/SelectImageController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/KeyboardManager.h"

REGISTER_CLASS(BarTagController)

namespace {
constexpr int mostBarTags = 4;
constexpr int longestBarTag = 12;

TagStyle barTagStyle(bool isChosen) {
    return {.font = UIFont::systemFontOfSize(12),
            .textColor = Qt::black,
            .backgroundColor = isChosen ? QColor(255, 238, 238) : QColor(214, 221, 231),
            .borderColor = QColor(255, 0, 26),
            .borderWidth = isChosen ? 1.0 : 0.0,
            .cornerRadius = 5,
            .padding = makeInsets(10, 15, 10, 15)};
}
}

void BarTagController::buildData() {
    ZQViewController::buildData();
    KeyboardManager::shared().setEnabled(true);
    KeyboardManager::shared().keyboardDistanceFromTextField = 50;
    connect(tagView.get(), &TagCloudView::tagTapped, this, &BarTagController::toggleRecommendedTag);
    connect(customTagView.get(), &TagCloudView::tagTapped, this, &BarTagController::removeOwnTag);
    connect(tagBusiness.get(), &TagBusiness::tagsChanged, this,
            [this] { addInternetTag(tagBusiness->tags()); });
    connect(tagBusiness.get(), &TagBusiness::loadErrorChanged, this,
            [this] { ZQHUD::alertWithMessage("默认标签加载失败", view()); });
    tagBusiness->fetchTagList();
    textField->setDelegate(this);
    takeTags(draft->value("tags").toMap());
    // Connected after takeTags, so that putting the typed text back can't write a half-restored
    // draft through this connection.
    connect(textField.get(), &UITextField::textChanged, this, &BarTagController::keepTags);
}

void BarTagController::keepTags() {
    // Starts from the recommended tags still waiting for the list. Otherwise a letter typed before
    // the list arrives would wipe them from the draft.
    QStringList own, recommended = tagsToChoose;
    for (const Ref<UIButton>& tag : selectedTags)
        (customTagView->tagButtons().contains(tag) ? own : recommended) << tag->title();
    const QString typed = textField->text();
    const bool isUntouched = own.isEmpty() && recommended.isEmpty() && typed.isEmpty();
    draft->set("tags", isUntouched
                           ? QVariantMap()
                           : QVariantMap{{"own", own}, {"recommended", recommended}, {"typed", typed}});
}

void BarTagController::takeTags(const QVariantMap& kept) {
    // The waiting tags and the typed text come first, since each showOwnTag below rewrites the
    // draft from the page's state and would lose whatever isn't back yet.
    tagsToChoose = kept["recommended"].toStringList();
    textField->setText(kept["typed"].toString());
    for (const QString& tag : kept["own"].toStringList())
        showOwnTag(tag);
}

bool BarTagController::textFieldShouldReturn(UITextField*) {
    addOwnTag();
    return false; // for the next one
}

void BarTagController::addInternetTag(const QStringList& names) {
    for (const QString& name : names) {
        tagView->addTag(name, barTagStyle(false));
        // The tag just added is the last button, so with five buttons its index is 4. The name
        // leaves tagsToChoose before the toggle, or keepTags would write it twice.
        if (tagsToChoose.removeOne(name)) toggleRecommendedTag(int(tagView->tagButtons().size()) - 1);
    }
}

void BarTagController::toggleRecommendedTag(int index) {
    const Ref<UIButton> tag = tagView->tagButtons()[index];
    const bool isChosen = !selectedTags.contains(tag);
    // Room matters only for choosing, so a tag can still be dropped when four are chosen.
    if (isChosen && !hasRoomOrSayIt()) return;
    const TagStyle style = barTagStyle(isChosen);
    // The qualified call uses UIView's own version, even where UIButton has another.
    tag->UIView::setBackgroundColor(style.backgroundColor);
    tag->setBorderWidth(style.borderWidth);
    setSelected(tag, isChosen);
}

void BarTagController::textFieldDidChange() {
    // Only warns: the long text stays in the field, and addOwnTag refuses it until it has been
    // shortened.
    if (textField->text().size() > longestBarTag) ZQHUD::alertWithMessage("最多只能输入12个字哦", view());
}

void BarTagController::addOwnTag() {
    const QString text = textField->text();
    // Room is checked first, so with four tags chosen the user is told so even if the field is
    // empty.
    if (!hasRoomOrSayIt() || text.isEmpty() || text.size() > longestBarTag) return;
    showOwnTag(text);
    textField->setText({});
    textField->becomeFirstResponder();
}

void BarTagController::showOwnTag(const QString& text) {
    TagStyle style = barTagStyle(true);
    style.deleteMark = UIImage::imageNamed("tagDelete");
    customTagView->addTag(text, style);
    // The tag has to be in the cloud by now: keepTags tells own tags from recommended ones by
    // looking for the button there.
    setSelected(customTagView->tagButtons().last(), true);
}

void BarTagController::removeOwnTag(int index) {
    // Deselected first, because after the removal this index would mean another button or none.
    setSelected(customTagView->tagButtons()[index], false);
    customTagView->removeTagAtIndex(index);
}

bool BarTagController::hasRoomOrSayIt() const {
    if (selectedTags.size() >= mostBarTags) ZQHUD::alertWithMessage("最多只能选4个标签哦");
    return selectedTags.size() < mostBarTags;
}

void BarTagController::setSelected(const Ref<UIButton>& tag, bool isSelected) {
    // Removing before adding keeps a button from being listed twice and puts a newly chosen one at
    // the end.
    selectedTags.removeOne(tag);
    if (isSelected) selectedTags << tag;
    keepTags();
    nextButton->setEnabled(!selectedTags.isEmpty());
}

QString BarTagController::covertTagsWithSelectedTag() const {
    QStringList texts;
    for (const Ref<UIButton>& tag : selectedTags)
        texts << tag->title();
    // In the order of choosing: "history" and then "novel" give "history,novel".
    return texts.join(',');
}

void BarTagController::goOn() {
    view()->endEditing();
    const auto next = make<SelectImageController>();
    next->barName = barName;
    next->barBriefContent = barContent;
    // Text typed but not added as a tag isn't passed on; it remains in the draft.
    next->tags = covertTagsWithSelectedTag();
    next->bookID = bookID;
    ZQRoute::route().pushView(next);
}

#include "moc_BarTagController.cpp"
