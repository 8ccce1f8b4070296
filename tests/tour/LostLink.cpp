#include "client/protocol/Frames.h"
#include "engine/device/Preferences.h"
#include "message/proto/player_message_desc.pb.h"
#include "tests/tour/Tour.h"

TOUR(ALostLinkComesBackAndTheOpenScreenWithIt) {
    i.Enter();
    i.Press("Main01Window/rename_btn");
    i.See("NameWindow");
    i.network.isReachable = false;
    i.network.Break();
    i.See("ReconnectWindow");
    i.CantPress("NameWindow/dice_btn", "covered by ReconnectWindow");
    i.Shoot("lost_link");
    i.network.isReachable = true;
    i.CantSee("ReconnectWindow");
    const std::string name = i.Read("NameWindow/name_inputf");
    i.Press("NameWindow/dice_btn");
    i.Wait(1);
    EXPECT_NE(i.Read("NameWindow/name_inputf"), name) << "its next request is answered";

    i.network.Break(); // this time it is back before anybody has seen the notice whole
    i.Wait(2);
    i.CantSee("ReconnectWindow");
    i.Press("NameWindow/dice_btn");
}

TOUR(OnlyARefusalLeadsBackToTheGate) {
    i.Enter();
    // The same guest comes in on another device, which ends the link here and makes its token worthless.
    proto::CGPlayerCookieLoginBuf login;
    login.set_tokenvalue(Preferences::GetText("PLAYER_NAME"));
    practice::Server& server = i.network.server;
    server.Hear(server.Join({[](const std::string&) {}, [] {}}), WriteFrame(login));
    i.See("MainLoginWindow");
    i.CantSee("Main01Window");
    i.CantSee("ReconnectWindow");
    i.Expect("角色已存在"); // the roster keeps whom it knows
    i.Press("MainLoginWindow/start_btn");
    i.See("Main01Window");
}
