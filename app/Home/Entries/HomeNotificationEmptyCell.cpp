/*
 * Registers the empty row's class, which rows name by a string.
 */
#include "app/Home/Entries/HomeNotificationEmptyCell.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(HomeNotificationEmptyCell)

#include "moc_HomeNotificationEmptyCell.cpp"
