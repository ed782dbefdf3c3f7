#include "standin/Topic.h"

namespace standin {
STANDIN_ACTION(vipPopup) { refuse(1, "没有需要提醒的会员"); }
}
