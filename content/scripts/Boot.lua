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
-- 3. He is back (GcPlayerReconnection, or he is let in anew). Questions are asked again, and open screens ask for what
--    they show (`OnReturn`). The server tells all that he has, so that `LostAnswers` can show what he has gained.
--
-- A server that gives no answer on the way is waited for only a while: then the player may press again, and on the way
-- back a new link is made by itself. Whoever is refused there, or has no answer for a minute and a half, comes to the
-- login screen.

local state = "outside" -- what the server says to the last login or return: "asked", "refused" (perhaps), "admitted"
local token             -- of who is inside: leads back without another login; the server may give a new one each time
local waited            -- seconds since the last step, while the server owes him the next one
local silence = 0       -- all such seconds since he was last inside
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

-- Says why he isn't inside, or that nobody has answered. He may try again, also at another server.
local function OfferAnotherTry(number, words)
    MainLoginWindow.ShowWaiting(false)
    SystemTipManager.ShowFailure(number or 0, words or LanguageManage.GetLang(10047))
end

local function StayOutside(number, words)
    state, waited = "outside", nil
    OfferAnotherTry(number, words)
end

local function Enter(by)
    local server = MainLoginWindow.IpPort()
    state, token, account = "asked", nil, by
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
    state, token, waited, silence = "outside", nil, nil, 0
    Requests.Forbid() -- before his screens close, some of which go on to others
    UIManager.CloseAllUI()
    UIManager.OpenGameUI("MainLoginWindow")
    SystemTipManager.ShowTip(21008)
end

function OnLuaUpdate(seconds)
    if not waited then return end
    if state == "refused" and not token then seconds = 3 * seconds end -- else the next step would follow soon
    waited, silence = waited + seconds, silence + seconds
    local before = silence - waited
    local limit = math.min(10 + before, 40) -- who was late before gets more time
    if token and before > 60 then limit = 10 end -- the last try: perhaps he hears again
    if waited < limit then return end
    waited = nil
    if token then return GameNetCommand.DisConnected() end
    OfferAnotherTry() -- a late answer still counts
end

local function OnConnected()
    if token and silence > 75 then return LeaveGame() end -- also where each link is closed at once
    state, waited = "asked", 0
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
    if server ~= "Game" or status == "Connecting" then return end
    -- Some servers ask a new player for his name before he is inside.
    if not token and not NetworkManager.IsConnect() then UIManager.CloseGameUI("NameWindow") end
    if state == "outside" then return end
    if NetworkManager.IsConnect() then
        if status ~= "Connected" or waited == 0 then return end -- told twice in a frame: it was asked already
        if not Try(OnConnected) and not token then StayOutside() end
        return
    end
    if not token then return StayOutside() end
    if status == "FaildToConnect" then waited, silence = nil, 0 end -- nobody is there to refuse him
    if status == "Connected" then -- and was closed in the same frame
        if silence > 75 then return LeaveGame() end
        waited = waited or 0
    end
    UIManager.OpenGameUI("ReconnectWindow")
end

local answers = {}

-- The server lets him in, though it may have taken its time: there is nothing left to press.
function answers.GcSceneInfo()
    if token then return end -- who is on his way back may still be refused
    state, waited = "admitted", 0
    MainLoginWindow.ShowWaiting(true)
end

-- He is inside, perhaps again: the game asks twice, and some servers answer twice.
function answers.GcEnterScene(entry)
    local isNews = not token
    state, waited, silence = "admitted", nil, 0
    if isNews or entry.loginToken ~= "" then token = entry.loginToken end
    UIManager.CloseGameUI("ReconnectWindow")
    if isNews or not hasAccounts then Try(EnterAccounts) end
end

function answers.GcPlayerReconnection(entry)
    if not token then return end
    if entry.success then answers.GcEnterScene(entry) else LeaveGame() end
end

-- A login or a return that the server refuses. At the login screen it also refuses what the game says by itself.
function answers.GcFailedMsg(failure)
    if state == "outside" then return end
    if not token then return StayOutside(failure.errorNo, failure.errMsg) end
    if state ~= "admitted" then return LeaveGame() end -- nothing else was said over this link
    SystemTipManager.ShowFailure(failure.errorNo, failure.errMsg)
end

-- The same; the game has no texts for these numbers.
function answers.GcNotifyException(failure)
    answers.GcFailedMsg({ errorNo = 0, errMsg = failure.errMsg })
end

-- In words it may refuse him too, or speak of something else.
function answers.GcSystemMessage()
    if state == "asked" then state = "refused" end
end

function net_message_broadcast(message)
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
