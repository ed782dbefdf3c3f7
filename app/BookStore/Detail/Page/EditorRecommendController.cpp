/*
 * Shows the given text in a text view, styled once while the page is built, with font, colour and
 * spacing joined to it as one attributed string.
 */
#include "app/BookStore/Detail/Page/EditorRecommendController.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(EditorRecommendController)

void EditorRecommendController::buildUI() {
    ZQViewController::buildUI();
    // The font is read from the view, so the attributed text keeps it.
    const QVariantMap looks{{NSFontAttributeName, QVariant::fromValue(textView->font())},
                            {NSForegroundColorAttributeName, Look::text()},
                            {NSParagraphStyleAttributeName, QVariant::fromValue(NSParagraphStyle{
                                                                .lineSpacing = 7, .paragraphSpacing = 10})}};
    textView->setAttributedText(NSAttributedString(recommendText, looks));
}

#include "moc_EditorRecommendController.cpp"
