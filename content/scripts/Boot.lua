-- The way into the game, and back into it when a link breaks. The game calls the functions without `local`.

local isEntering = false  -- the player has asked to get in
local patience            -- seconds left for the server's next word on the way in, or back in,
local limit = 10          -- and how many it gets: twice as many each time that it was late, up to 40
local account             -- a name and its password, for who enters by those
local token               -- leads back without another login; the server may give a new one each time
local isRefused = false   -- the server seems to have refused his return
local hasAccounts = false -- the link to the account server is set up,
local isLinked = false    -- it stands,
local isKnown = true      -- and the server there has heard who plays

function OnLuaStart()
    AutoReconnectController.Init()
end

-- The account server: purchases, gift codes, further logins. The game goes on without it.
local function LinkAccounts()
    local accounts = LoginGameController.Address()
    if hasAccounts or not accounts then return end
    LoginGameController.Init()
    JsonMessageProcessingController.Init()
    JsonMessageProcessingController.ConnectToServer(accounts.port, accounts.ip)
    NetworkManager.InitHeartBeat(10000)
    hasAccounts = true -- else its name leads nowhere yet
end

-- There too players have the account by which they have entered; guests have that of their device, unless the channel
-- wants another login.
local function EnterAccounts()
    isKnown = true
    if account then
        LoginGameController.Login("AccountLogin", account.name, account.password, "")
        account = nil
    elseif not LoginGameController.CheckAutoLogin() then
        LoginGameController.Login("Tourist", "", "", "")
    end
    StorePayController.Init(StorePayController.Charges())
end

local function Try(call, ...)
    local done, why = pcall(call, ...)
    if not done then print(why) end
    return done
end

-- The login has failed: the player may try again, also at another server.
local function StayOutside()
    isEntering = false
    MainLoginWindow.ShowWaiting(false)
    CommonUtil.ShowTip(LanguageManage.GetLang(10047))
end

local function Enter(by)
    local server = MainLoginWindow.IpPort()
    isEntering, token, account = true, nil, by
    MainLoginWindow.ShowWaiting(true)
    if not Try(GameNetCommand.ConnectToServerNew, server.port, server.ip) then StayOutside() end -- its name leads nowhere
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
    isEntering, token, patience, limit = false, nil, nil, 10
    Requests.Forbid() -- before his screens close, some of which go on to others
    UIManager.CloseAllUI()
    UIManager.OpenGameUI("MainLoginWindow")
    SystemTipManager.ShowTip(21008)
end

function OnLuaUpdate(seconds)
    if isLinked and not isKnown then EnterAccounts() end
    if not patience then return end
    patience = patience - seconds
    if patience > 0 then return end
    if isRefused then return LeaveGame() end
    patience, limit = nil, math.min(2 * limit, 40)
    if token then return GameNetCommand.DisConnected() end
    MainLoginWindow.ShowWaiting(false) -- he may try again, and a late answer counts
end

local function OnConnected()
    patience, isRefused = limit, false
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
    if server == "Account" then isLinked = status == "Connected" end
    if server ~= "Game" or not isEntering or status == "Connecting" then return end
    local stands = NetworkManager.IsConnect()
    if not stands then patience = nil end
    if stands and status == "Connected" then
        if not Try(OnConnected) and not token then StayOutside() end
    elseif not stands and token then
        UIManager.OpenGameUI("ReconnectWindow")
    elseif not stands then
        StayOutside()
    end
end

local answers = {}

-- The server lets him in, though it may have taken its time: there is nothing left to press.
function answers.GcSceneInfo()
    patience = limit
    MainLoginWindow.ShowWaiting(true)
end

function answers.GcEnterScene(entry)
    isEntering, token, patience, limit = true, entry.loginToken, nil, 10
    isKnown = false
    Try(LinkAccounts)
end

function answers.GcPlayerReconnection(entry)
    if not token then return end
    if not entry.success then return LeaveGame() end
    patience, limit = nil, 10
    UIManager.CloseGameUI("ReconnectWindow")
    if entry.loginToken ~= "" then token = entry.loginToken end
    Try(LinkAccounts)
end

-- A login that the server refuses. At the login screen it also refuses what the game says by itself.
function answers.GcFailedMsg(failure)
    if not isEntering then return end
    if token and patience then -- it may be about a message that was faster than his return: then he is let in soon
        isRefused, patience = true, limit / 3
        return
    end
    isEntering, patience = token ~= nil, nil
    MainLoginWindow.ShowWaiting(false)
    SystemTipManager.ShowFailure(failure.errorNo, failure.errMsg)
end

-- The same; the game has no texts for these numbers.
function answers.GcNotifyException(failure)
    answers.GcFailedMsg({ errorNo = 0, errMsg = failure.errMsg })
end

-- In words it may refuse a login too, or speak of something else: then the next word follows soon.
function answers.GcSystemMessage()
    if not token then patience = patience and limit / 3 end
end

function net_message_broadcast(message)
    patience = patience and limit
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
