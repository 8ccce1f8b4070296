-- The way into the game, and back into it when a link breaks. The game calls the functions without `local`.

local isEntering = false -- the player has asked to get in
local token              -- leads back without another login; the server gives a new one each time
local hasAccounts = false -- the link to the account server is set up

function OnLuaStart()
    AutoReconnectController.Init()
end

-- The account server: purchases, gift codes, further logins. The game goes on without it.
local function LinkAccounts()
    local accounts = LoginGameController.Address()
    if hasAccounts or not accounts then return end
    hasAccounts = true
    LoginGameController.Init()
    JsonMessageProcessingController.Init()
    JsonMessageProcessingController.ConnectToServer(accounts.port, accounts.ip)
    LoginGameController.CheckAutoLogin()
end

-- The gate's button.
function OnGameStart()
    LinkAccounts()
    local server = MainLoginWindow.IpPort()
    isEntering, token = true, nil
    GameNetCommand.ConnectToServerNew(server.port, server.ip)
end

function net_status_changed(server, status)
    if server ~= "Game" or not isEntering then return end
    if status == "Connected" then
        if token then
            LuaNetSendManage.SendCGPlayerReconnectionBuf("CgPlayerReconnection", 1, token)
        else
            MainLoginWindow.GameStart()
        end
    elseif status ~= "Connecting" then
        if token then
            UIManager.OpenGameUI("ReconnectWindow")
        else -- nobody is in yet: the gate stays free, also for another server
            isEntering = false
            CommonUtil.ShowTip(LanguageManage.GetLang(10047))
        end
    end
end

local answers = {}

function answers.GcEnterScene(entry)
    token = entry.loginToken
end

function answers.GcPlayerReconnection(entry)
    UIManager.CloseGameUI("ReconnectWindow")
    if entry.success then
        token = entry.loginToken
    else
        isEntering, token = false, nil
        UIManager.CloseAllUI()
        UIManager.OpenGameUI("MainLoginWindow")
    end
end

-- A login that the server refuses.
function answers.GcFailedMsg(failure)
    isEntering = token ~= nil
    SystemTipManager.ShowTip(failure.errorNo)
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
