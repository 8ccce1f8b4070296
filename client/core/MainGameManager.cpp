#include "client/core/MainGameManager.h"
#include "client/core/GetMobileType.h"
#include "client/core/InterfaceJumpManage.h"
#include "client/core/LanguageManage.h"

void MainGameManager::OnInit() {
    LanguageMgr = LanguageManage::Instance();
    InterfaceJumpMgr = InterfaceJumpManage::Instance();
    GetMoblieType = GetMobileType::Instance();
}
