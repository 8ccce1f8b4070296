#pragma once
#include "client/platform/SDKRecords.h"

// Some stores want an order of the account server before they let anybody pay.

struct PrePay2Service {
    using Answer = struct PrePay2Client;
    StoreName storeName = StoreName::None;
    std::string goodsID, prepay_id;

    static void SendPrePayMsg(StoreName storeName, const std::string& goodsID);
};
DESCRIBE(PrePay2Service, storeName, goodsID, prepay_id)

struct PrePay2Client : AccountAnswer<PrePay2Client> {
    StoreName storeName = StoreName::None;
    std::string goodsID, prepay_id;
    std::string mch_orderID; // the merchant's number of the order
};
DESCRIBE_MORE(PrePay2Client, CodeMessageBase, storeName, goodsID, prepay_id, mch_orderID)
