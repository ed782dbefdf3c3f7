/*
 * Writes a count into a button, a negative one as 0, and then measures the new title, so the title
 * has to be set before the width.
 */
#include "app/ZQ50UI/Widgets/CountButton.h"

#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "platform/ui/NSLayoutConstraint.h"
#include "platform/ui/UIButton.h"

void showCount(UIButton& button, NSLayoutConstraint& width, qint64 count, double besideTitle) {
    button.setTitle(ZQ50Formater::stringFromRoundingNumber(qMax<qint64>(count, 0)));
    width.setConstant(widthWithFont(button.title(), button.font()) + besideTitle);
}
