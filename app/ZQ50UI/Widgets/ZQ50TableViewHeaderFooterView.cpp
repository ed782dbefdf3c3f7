/*
 * Registers the view's class; its own method is inline in the header.
 */
#include "app/ZQ50UI/Widgets/ZQ50TableViewHeaderFooterView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQ50TableViewHeaderFooterView)

#include "moc_ZQ50TableViewHeaderFooterView.cpp"
