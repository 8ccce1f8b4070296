-- The way into the game, and back into it when a link breaks. The game calls the functions without `local`;
-- docs/SCRIPTS.md says what scripts may do.
--
-- The way in
-- 1. The login screen calls `OnGameStart`, and the link to the game server is made.
-- 2. Once it stands, the login goes out. With it all features forget the last player (`Login`).
-- 3. The server lets the player in (GcSceneInfo). `LoginMessages` asks for the scene.
-- 4. He is inside (GcEnterScene). The login screen makes way for the main screen. Here his token is kept, and the
--    account server hears who plays.
--
-- The way back
-- 1. The link has ended. Orders that wait for an answer are given up (`Requests`), `LostAnswers` remembers what the
--    player had, and ReconnectWindow covers the game. `AutoReconnectController` connects until a link stands.
-- 2. The token goes out. Until the server has answered, nothing else does (`Requests`).
-- 3. He is back (GcPlayerReconnection). Questions are asked again, and open screens ask for what they show
--    (`OnReturn`). The server tells all that he has, so that `LostAnswers` can show what he has gained.
--
-- Whoever isn't let back in comes to the login screen. A server that is silent on the way is waited for only a while:
-- then the player may press again, and on the way back a new link is made by itself.

local state = "outside" -- or "entering", "refused" (perhaps), "inside", "returning"
local token             -- leads back without another login; the server may give a new one each time
local patience          -- seconds left for the server's next word on the way in, or back in,
local limit = 10        -- and how many it gets: twice as many each time that it was late, up to 40
local account           -- a name and its password, for who enters by those
local hasAccounts       -- the account server was found

function OnLuaStart()
    AutoReconnectController.Init()
end

local function Try(call, ...)
    local done, why = pcall(call, ...)
    if not done then print(why) end
    return done
end

-- Tells the account server who plays: it knows of purchases, gift codes and further logins. The game goes on without.
-- Players have the account there by which they have entered here; guests have that of their device, unless the channel
-- wants another login.
local function EnterAccounts()
    if not hasAccounts then
        local server = LoginGameController.Address()
        if not server then return end
        LoginGameController.Init()
        JsonMessageProcessingController.Init()
        JsonMessageProcessingController.ConnectToServer(server.port, server.ip)
        NetworkManager.InitHeartBeat(10000)
        hasAccounts = true -- else its name leads nowhere yet
    end
    if account then
        LoginGameController.Login("AccountLogin", account.name, account.password, "")
        account = nil
    elseif LoginGameController.CheckAutoLoginOrGetLoginPlatforms() then
        LoginGameController.Login("Tourist", "", "", "")
    end
    StorePayController.Init(StorePayController.Charges())
end

-- Nobody has answered: the player may try again, also at another server.
local function OfferAnotherTry()
    MainLoginWindow.ShowWaiting(false)
    CommonUtil.ShowTip(LanguageManage.GetLang(10047))
end

local function StayOutside()
    state = "outside"
    OfferAnotherTry()
end

local function Enter(by)
    local server = MainLoginWindow.IpPort()
    state, token, account = "entering", nil, by
    MainLoginWindow.ShowWaiting(true)
    if not Try(GameNetCommand.ConnectToServerNew, server.port, server.ip) then StayOutside() end -- nobody knows it
end

-- The login screen's button: as the platform's player, or as a guest.
function OnGameStart()
    Enter()
end

-- The other way in, for "name|password".
function OnAccountStart(login)
    local name, password = login:match("^%s*(.-)%s*|(.*)$") -- the account server knows no blanks around a name
    Enter({ name = name, password = password })
end

-- The server doesn't let him back in: he has to log in anew.
local function LeaveGame()
    state, token, patience, limit = "outside", nil, nil, 10
    Requests.Forbid() -- before his screens close, some of which go on to others
    UIManager.CloseAllUI()
    UIManager.OpenGameUI("MainLoginWindow")
    SystemTipManager.ShowTip(21008)
end

function OnLuaUpdate(seconds)
    if not patience then return end
    patience = patience - seconds
    if patience > 0 then return end
    patience, limit = nil, math.min(2 * limit, 40)
    if token then return GameNetCommand.DisConnected() end
    OfferAnotherTry() -- a late answer still counts
end

local function OnConnected()
    patience = limit
    if token then
        LuaNetSendManage.SendCGPlayerReconnectionBuf("CgPlayerReconnection", 1, token)
    elseif account then
        local digest = LoginGameController.Digest(account.password) -- nobody else needs to know the password
        LuaNetSendManage.SendCGPlayerLoginBuf("CgPlayerLogin", 1, account.name, digest)
    else
        MainLoginWindow.GameStart()
    end
end

-- News of a link may come late: what counts is whether it stands now.
function net_status_changed(server, status)
    if server ~= "Game" or state == "outside" or status == "Connecting" then return end
    if NetworkManager.IsConnect() then
        if status ~= "Connected" then return end
        state = token and "returning" or "entering"
        if not Try(OnConnected) and not token then StayOutside() end
        return
    end
    patience = nil
    if not token then return StayOutside() end
    state = "returning"
    UIManager.OpenGameUI("ReconnectWindow")
end

local answers = {}

-- The server lets him in, though it may have taken its time: there is nothing left to press.
function answers.GcSceneInfo()
    if state == "inside" then return end -- it came twice
    state, patience = "entering", limit
    MainLoginWindow.ShowWaiting(true)
end

function answers.GcEnterScene(entry)
    local isNews = state ~= "inside" -- the game asks twice, and some servers answer twice
    state, token, patience, limit = "inside", entry.loginToken, nil, 10
    if isNews then Try(EnterAccounts) end
end

function answers.GcPlayerReconnection(entry)
    if not token then return end
    if not entry.success then return LeaveGame() end
    state, patience, limit = "inside", nil, 10
    UIManager.CloseGameUI("ReconnectWindow")
    if entry.loginToken ~= "" then token = entry.loginToken end
    if not hasAccounts then Try(EnterAccounts) end
end

-- A login or a return that the server refuses. At the login screen it also refuses what the game says by itself.
function answers.GcFailedMsg(failure)
    if state == "outside" then return end
    if state == "returning" then return LeaveGame() end -- nothing else was said over this link
    if state ~= "inside" then state, patience = "outside", nil end
    MainLoginWindow.ShowWaiting(false)
    SystemTipManager.ShowFailure(failure.errorNo, failure.errMsg)
end

-- The same; the game has no texts for these numbers.
function answers.GcNotifyException(failure)
    answers.GcFailedMsg({ errorNo = 0, errMsg = failure.errMsg })
end

-- In words it may refuse a login too, or speak of something else: then the next step follows soon.
function answers.GcSystemMessage()
    if state == "entering" then state, patience = "refused", patience and limit / 3 end
end

function net_message_broadcast(message)
    if state ~= "refused" then patience = patience and limit end
    local answer = answers[message.msgName]
    local content = answer and LuaNetDataManage.Read(message)
    if content then answer(content) end -- none when it arrived broken
end

-- Wherever the game leads to a window by its name.
function g_open_window(name)
    InterfaceJump.Open(name)
end

-- The way back from there.
function g_close_window(name)
    InterfaceJump.Close(name)
end
