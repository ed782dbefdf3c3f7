/*
 * Registers the three view classes, whose behaviour is all in the header.
 */
#include "app/ZQ50UI/Widgets/ZQXibView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQXibView)
REGISTER_CLASS(ZQXibControl)
REGISTER_CLASS(ZQView)

#include "moc_ZQXibView.cpp"
