#include "app/Shared/Sharing/ShareInfo.h"

#include "moc_ShareInfo.cpp"
